#pragma once

#include <functional>

#include "platform/ui/Widget.h"

// A widget that is drawn by a function, around its centre:
//
//     ui.Add<Painting>(Screen::Full, Screen::Full)->paint = PaintMeadow;
class Painting : public Widget {
public:
    std::function<void(Painter&)> paint;
    std::optional<bool> isDark;  // true if texts on this widget must be light; nullopt: not a background for texts

    std::optional<bool> IsDarkAt(glm::vec2) const override { return isDark; }
    void Draw(Painter& painter) override {
        if (paint) paint(painter);
    }
};
