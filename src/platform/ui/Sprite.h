#pragma once

#include <string>

#include "platform/ui/Widget.h"

// A picture by name, as the skin knows it.
class Sprite : public Widget {
public:
    std::string name;
    float fill = 1;  // how much of it is shown, from the left or from below
    enum class Fill { Horizontal, Vertical } fillDirection = Fill::Horizontal;

    void Draw(Painter& painter) override;
};

// A large picture by name, such as a portrait, drawn with a frame.
class Picture : public Sprite {
public:
    void Draw(Painter& painter) override;
};
