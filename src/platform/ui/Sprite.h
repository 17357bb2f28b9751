#pragma once

#include <string>

#include "platform/ui/Widget.h"

// A picture by name, as the skin knows it; none without a name.
class Sprite : public Widget {
public:
    std::string name;
    float fill = 1;  // how much of it is shown, from the left or from below
    enum class Fill { Horizontal, Vertical } fillDirection = Fill::Horizontal;

    std::optional<bool> IsDarkAt(glm::vec2 place) const override;
    void Draw(Painter& painter) override;

protected:
    virtual void DrawWhole(Painter& painter);
};

// A large picture by name, such as a portrait, mounted on paper.
class Picture : public Sprite {
public:
    std::optional<bool> IsDarkAt(glm::vec2) const override { return false; }

protected:
    void DrawWhole(Painter& painter) override;
};
