#pragma once

#include <functional>

#include "platform/ui/Widget.h"

// A part of the interface that a call draws around its middle:
//
//     ui.Add<Painting>(1280, 720)->paint = PaintMeadow;
class Painting : public Widget {
public:
    std::function<void(Painter&)> paint;
    std::optional<bool> isDark;  // as a ground for texts

    std::optional<bool> IsDarkAt(glm::vec2) const override { return isDark; }
    void Draw(Painter& painter) override {
        if (paint) paint(painter);
    }
};
