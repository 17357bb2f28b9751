#pragma once

#include <string>

#include "platform/ui/Widget.h"

// A picture that is found by its name. Draws nothing if the name is empty.
class Sprite : public Widget {
public:
    std::string name;
    float fillFraction = 1;  // visible fraction, from the left or from below
    enum class FillDirection { Horizontal, Vertical } fillDirection = FillDirection::Horizontal;

    std::optional<bool> IsDarkAt(glm::vec2 position) const override;
    void Draw(Painter& painter) override;

protected:
    virtual void DrawUnclipped(Painter& painter);
};

// A large picture such as a portrait, framed on paper.
class Picture : public Sprite {
public:
    std::optional<bool> IsDarkAt(glm::vec2) const override { return false; }

protected:
    void DrawUnclipped(Painter& painter) override;
};
