#pragma once

#include <glm/vec2.hpp>
#include <memory>
#include <optional>

#include "platform/scene/Component.h"
#include "platform/ui/Color.h"

class Painter;
struct Arrangement;

// The base of all that the interface shows. Its object's localPosition is the place of its middle, relative to the
// middle of what it stands on, x to the right and y upward. What lies below an object is drawn after it, in order.
class Widget : public Component {
public:
    glm::vec2 size{0};
    Color color;            // tints it; its alpha fades everything below the object as well
    bool enabled = true;    // whether it is drawn; what lies below stays
    bool mirrored = false;  // left and right exchanged
    glm::vec2 pivot{0};     // what stands at its object's place: its middle, or (-1, 0) for its left end
    int depth = 0;          // among its siblings, greater ones are drawn later; a panel's counts everywhere

    float Alpha() const { return color.a; }
    void SetAlpha(float alpha) { color.a = alpha; }

    // Draws it around (0, 0); place, turn, scale and fading are in force already.
    virtual void Draw(Painter&) {}
    // Whether a text at this place of it lies on something dark; none if it is no ground for texts there.
    virtual std::optional<bool> IsDarkAt(glm::vec2) const { return {}; }
    Color Tint() const { return color.WithAlpha(1); }  // what Draw uses: the fading is in force already
    // The size it has of itself, as its template made it.
    virtual glm::vec2 NaturalSize() const { return m_natural.x > 0 ? m_natural : size; }
    void MakePixelPerfect() { size = NaturalSize(); }
    std::shared_ptr<Arrangement> arrangement;  // how the layout places it and what it holds; none: it stays put

private:
    friend class Layout;
    glm::vec2 m_natural{0};
};
