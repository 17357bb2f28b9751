#pragma once

#include <string>

#include "platform/ui/Widget.h"

// A picture by name, as the skin knows it; none without a name.
class Sprite : public Widget {
public:
    std::string name;
    float fill = 1;  // how much of it is shown, from the left or from below
    enum class Fill { Horizontal, Vertical } fillDirection = Fill::Horizontal;

    void Draw(Painter& painter) override;

protected:
    virtual void DrawWhole(Painter& painter);
};

// A large picture by name, such as a portrait, mounted on paper.
class Picture : public Sprite {
protected:
    void DrawWhole(Painter& painter) override;
};
