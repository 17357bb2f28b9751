#pragma once

#include <string>

#include "platform/ui/Ink.h"
#include "platform/ui/OpaqueBackground.h"

// Pictures for the survival window: islands on a silk scroll, and the lord's carriage.

// One island. It is drawn without colour until the player has reached it.
class IslandPainting : public Widget {
public:
    int seed = 1;
    bool isReached = true;
    float travelledFraction = 0;                 // fraction of the road that is drawn in red
    static constexpr float RoadOverlap = 1.01f;  // end of the road, so that it has no gap before the next island
    static constexpr float EndWidth = 100;       // width of the scroll behind the last island, for its last enemy
    float roadEnd = RoadOverlap;

    static float RoadY(float roadFraction);  // roadFraction: 0 at the left, 1 at the right
    std::optional<bool> IsDarkAt(glm::vec2) const override { return false; }
    void Draw(Painter& painter) override;

private:
    void Paint();
    Mesh m_mountains, m_roadAndGrass;
    int m_meshKey = 0;
};

// The name of an island on a hanging slip.
class IslandTitle : public Widget {
public:
    std::string text;
    enum State { Past, Here, Ahead } state = Past;

    void Draw(Painter& painter) override;
};

class Carriage : public Widget {
public:
    bool hasHorse = true;
    glm::vec2 wheelPosition{0};  // position of the carriage's wheels relative to the centre of the widget

    void Draw(Painter& painter) override;

private:
    Mesh m_mesh;
};

// The background: a table with the open scroll.
class SilkScroll : public OpaqueBackground {
public:
    static constexpr float Top = 218, Bottom = -188, HalfWidth = 566;

    std::optional<bool> IsDarkAt(glm::vec2 position) const override {
        return position.y > Top || position.y < Bottom || std::abs(position.x) > HalfWidth;
    }
    void Draw(Painter& painter) override;

private:
    Mesh m_table, m_silk;
};

// The rolled ends of the scroll, drawn above its contents.
class SilkScrollRolls : public Widget {
public:
    void Draw(Painter& painter) override;

private:
    Mesh m_rolls;
};
