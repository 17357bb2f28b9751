#pragma once

#include <array>
#include <functional>
#include <string>
#include <vector>

#include "platform/ui/Ink.h"
#include "platform/ui/Widget.h"

class Sprite;

// A brush stroke as a widget. Without points of its own it runs horizontally through the centre, as wide as the widget
// is high: a background for texts.
class Brush : public Widget {
public:
    std::vector<glm::vec2> path;  // points relative to the centre of the widget
    Ink::Stroke stroke{.wetFraction = 0.75f, .hasPointedEnds = true};
    Color outlineColor{0, 0, 0, 0};  // colour of an outline; alpha 0: none
    float drawnFraction = 1;
    bool isArrow = false;  // an arrow from the first to the last point, slightly curved
    float arrowBend = 0.18f;

    Brush() { color = Ink::Night; }
    // Call it after changing path, stroke, isArrow, arrowBend, or the alpha of outlineColor.
    void InvalidateMesh() { m_isMeshValid = false; }

    std::optional<bool> IsDarkAt(glm::vec2 position) const override;
    void Draw(Painter& painter) override;

private:
    Mesh m_mesh, m_outlineMesh;
    glm::vec2 m_meshSize{0};
    bool m_isMeshValid = false;
};

// A circle of six brush strokes, which are painted one by one. A newly painted stroke is animated.
class InkCircle : public Widget {
public:
    static constexpr int ArcCount = 6;

    InkCircle() { color = Color::Bytes(32, 62, 104); }
    void SetPainted(int arc, bool isPainted);
    bool IsComplete() const;
    // The position for a widget beside a stroke, relative to the centre of this InkCircle. Strokes are numbered
    // clockwise from the upper left.
    glm::vec2 PositionBeside(int arc) const;

    void Draw(Painter& painter) override;

private:
    static float AngleOf(int arc);
    struct Arc {
        bool isPainted = false;
        double changeTime = -10;
        Mesh mesh;
    };
    std::array<Arc, ArcCount> m_arcs;
    float m_meshRadius = 0;
};

// A golden glow around its parent widget, to mark an available action. Switch it with "enabled".
class Glow : public Widget {
public:
    bool isRound = false;
    float radius = 9;  // corner radius; ignored if isRound or icon is set
    float glowWidth = 18;
    const Sprite* icon = nullptr;  // the glow follows the shape of its seal

    Glow() { color = Ink::Light; }
    void Draw(Painter& painter) override;
};
