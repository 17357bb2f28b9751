#pragma once

#include <array>
#include <functional>
#include <string>
#include <vector>

#include "platform/ui/Ink.h"
#include "platform/ui/Widget.h"

// A stroke that stays. Without a way of its own it runs from left to right through the middle, as broad as its size:
// the ground that words stand on.
class Brush : public Widget {
public:
    std::vector<glm::vec2> way;  // around its place
    Ink::Stroke stroke{.wet = 0.75f, .isSharp = true};
    Color edge{0, 0, 0, 0};  // of a light line around it; none
    float part = 1;          // so much of it is painted: let it grow
    bool isArrow = false;    // from the way's first point to its last, bent aside
    float bend = 0.18f;

    Brush() { color = Ink::Night; }
    void Repaint() { m_isMade = false; }  // after a change to all but its size, colours and part

    std::optional<bool> IsDarkAt(glm::vec2 place) const override;
    void Draw(Painter& painter) override;

private:
    Mesh m_mesh, m_around;
    glm::vec2 m_made{0};
    bool m_isMade = false;
};

// Six strokes that together close a circle, one for each place on it. A stroke that is added paints itself.
class InkCircle : public Widget {
public:
    static constexpr int Arcs = 6;

    InkCircle() { color = Color::Bytes(32, 62, 104); }
    void Set(int arc, bool isPainted);
    bool IsClosed() const;
    // Where that which paints an arc stands, from the upper left clockwise; measured from its middle.
    glm::vec2 Seat(int arc) const;

    void Draw(Painter& painter) override;

private:
    static float AngleOf(int arc);
    struct Arc {
        bool isPainted = false;
        double since = -10;
        Mesh mesh;
    };
    std::array<Arc, Arcs> m_arcs;
    float m_made = 0;
};

// Golden light around the thing that it lies on: this can be done now. Switch it with "enabled".
class Glow : public Widget {
public:
    bool isRound = false;
    float reach = 18;

    Glow() { color = Ink::Light; }
    void Draw(Painter& painter) override;
};
