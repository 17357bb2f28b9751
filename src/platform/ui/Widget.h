#pragma once

#include <cstdint>
#include <glm/vec2.hpp>
#include <memory>
#include <optional>

#include "platform/scene/Component.h"
#include "platform/ui/Color.h"

class Painter;
struct Arrangement;

// The base of all interface elements. localPosition of its object is the position of its centre relative to the
// parent's, x to the right and y upwards. Children are drawn after their parent, in order.
class Widget : public Component {
public:
    glm::vec2 size{0};
    Color color;              // tint; its alpha also applies to all descendants
    bool enabled = true;      // whether it is drawn; children are drawn anyway
    bool isMirrored = false;  // flipped horizontally
    glm::vec2 pivot{0};       // the widget's point at the object's position: (0, 0) is its centre, (-1, 0) its left end
    int depth = 0;  // siblings with a higher depth are drawn later; panels are sorted across the whole interface

    float Alpha() const { return color.a; }
    void SetAlpha(float alpha) { color.a = alpha; }

    // Draws the widget around the origin; the transform and opacity are already set.
    virtual void Draw(Painter&) {}
    // Whether a text at this position is on a dark background; nullopt if the widget isn't a background there.
    virtual std::optional<bool> IsDarkAt(glm::vec2) const { return {}; }
    Color Tint() const { return color.WithAlpha(1); }  // colour for Draw; the alpha is already applied
    // The size set by the template.
    virtual glm::vec2 NaturalSize() const { return m_naturalSize.x > 0 ? m_naturalSize : size; }
    void MakePixelPerfect() { size = NaturalSize(); }
    // Changes with everything inside that the layout depends on: the active children, or the text of a label.
    virtual uint64_t ContentHash() const;
    std::shared_ptr<Arrangement> arrangement;  // layout settings; null: not part of a layout

private:
    friend class Layout;
    glm::vec2 m_naturalSize{0};
};
