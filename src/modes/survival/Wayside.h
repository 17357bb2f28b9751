#pragma once

#include <string>

#include "platform/ui/Backcloth.h"
#include "platform/ui/Ink.h"

// What is seen of the flight: an island of the way on silk, the lord's carriage, and chests beside the road.

// A piece of the painting. What lies ahead is ink alone.
class IslandPainting : public Widget {
public:
    int seed = 1;
    bool isReached = true;
    float travelled = 0;  // so much of its road is red, from the left

    static float RoadAt(float part);  // how high the road lies, from its left end, 0, to its right end, 1
    std::optional<bool> IsDarkAt(glm::vec2) const override { return false; }
    void Draw(Painter& painter) override;

private:
    void Paint();
    Mesh m_far, m_near;
    int m_made = 0;
};

// The name of an island, on a slip that hangs from the upper edge.
class IslandTitle : public Widget {
public:
    std::string text;
    enum State { Past, Here, Ahead } state = Past;

    void Draw(Painter& painter) override;
};

class Carriage : public Widget {
public:
    bool hasHorse = true;
    glm::vec2 place{0};  // of its wheels, from the middle of what it stands on

    void Draw(Painter& painter) override;

private:
    Mesh m_mesh;
};

class WaysideChest : public Widget {
public:
    bool isOpen = false;

    void Draw(Painter& painter) override;
};

// The table on which the scroll lies, and the silk around its painting.
class ScrollOfSilk : public Backcloth {
public:
    static constexpr float Top = 218, Bottom = -188, Half = 566;

    std::optional<bool> IsDarkAt(glm::vec2 place) const override {
        return place.y > Top || place.y < Bottom || std::abs(place.x) > Half;
    }
    void Draw(Painter& painter) override;

private:
    Mesh m_table, m_silk;
};

// The rolls at its ends: they lie over what is painted.
class ScrollRolls : public Widget {
public:
    void Draw(Painter& painter) override;

private:
    Mesh m_rolls;
};
