#pragma once

#include "platform/ui/OpaqueBackground.h"
#include "platform/ui/VerticalText.h"

// The background of the events window: a town by the river at night.
class RiverNight : public OpaqueBackground {
public:
    std::optional<bool> IsDarkAt(glm::vec2) const override { return true; }
    void Draw(Painter& painter) override;
};

// A goal as a lantern over the river, with its text on it and its reflection in the water. It takes a vertical strip of
// the screen.
class GoalLantern : public VerticalText {
public:
    static constexpr float Width = 158, Height = 560;

    enum class State {
        NotReached,  // the goal isn't reached yet
        Claimable,   // the reward can be claimed
        Claimed
    } state = State::NotReached;
    bool isLast = false;  // its rope goes on to the edge of the screen

    std::optional<bool> IsDarkAt(glm::vec2) const override { return true; }
    void Draw(Painter& painter) override;
    void DrawGlow(Painter& painter, float strength) const;  // drawn behind all lanterns; strength from 0 to 1
};

// The growth fund as a tower on the right side of the screen, with the offer beside it. Each floor has a glowing
// gemstone, which is larger than that of the floor under it.
class FundTower : public Widget {
public:
    static constexpr int FloorCount = 11;

    std::optional<bool> IsDarkAt(glm::vec2) const override { return true; }
    void Draw(Painter& painter) override;
};
