#pragma once

#include "platform/ui/Backcloth.h"
#include "platform/ui/Lettering.h"

// A town by the river at night, over the whole screen.
class RiverNight : public Backcloth {
public:
    std::optional<bool> IsDarkAt(glm::vec2) const override { return true; }
    void Draw(Painter& painter) override;
};

// A goal as a lantern that hangs over the river: its text is painted on it, and its light lies on the water below. It
// takes a strip of the screen, from the rope down to the lower edge.
class GoalLantern : public UprightText {
public:
    static constexpr float Width = 158, Height = 560;

    enum class State {
        Far,    // not reached yet
        Ready,  // to be taken now
        Taken
    } state = State::Far;

    std::optional<bool> IsDarkAt(glm::vec2) const override { return true; }
    void Draw(Painter& painter) override;
};

// The growth fund: a tower before the moon that the lord climbs, with a larger stone on every floor. It stands on the
// right of the screen, and its offer beside it.
class FundTower : public Widget {
public:
    static constexpr int Floors = 11;

    std::optional<bool> IsDarkAt(glm::vec2) const override { return true; }
    void Draw(Painter& painter) override;
};
