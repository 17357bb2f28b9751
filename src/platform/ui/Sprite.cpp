#include "platform/ui/Sprite.h"

#include <algorithm>
#include <cmath>

#include "platform/ui/Painter.h"
#include "platform/ui/Skin.h"
#include "platform/ui/Theme.h"

void Sprite::Draw(Painter& painter) {
    if (name.empty() || size.x <= 0 || size.y <= 0) return;
    const float part = std::isfinite(fill) ? std::clamp(fill, 0.0f, 1.0f) : 0;
    const bool isBar = name == Skin::Bar;
    if (isBar) painter.Box({0, 0}, size, std::min(size.x, size.y) / 2, Theme::Soft.Faded(0.38f));
    if (part <= 0) return;
    glm::vec2 shown = size, place(0);
    const int axis = fillDirection == Fill::Horizontal ? 0 : 1;
    shown[axis] *= part;
    place[axis] = (shown[axis] - size[axis]) / 2;
    if (isBar) {
        shown[axis] = std::max(shown[axis], std::min(size.x, size.y));
        place[axis] = (shown[axis] - size[axis]) / 2;
        const Color ink = Tint() == Color{} ? Theme::Good : Tint();
        painter.Box(place, shown, std::min(size.x, size.y) / 2, ink);
        return;
    }
    if (part < 1) painter.PushClip(place, shown);
    if (mirrored) painter.Push({0, 0}, 0, {-1, 1}, 1);
    DrawWhole(painter);
    if (mirrored) painter.Pop();
    if (part < 1) painter.PopClip();
}

void Sprite::DrawWhole(Painter& painter) {
    Skin::Draw(painter, name, size, Tint());
}

void Picture::DrawWhole(Painter& painter) {
    const float frame = std::min(size.x, size.y) * 0.05f;
    painter.Box({0, 0}, size, frame, Theme::Card);
    painter.Frame({0, 0}, size, frame, 1.2f, Theme::Soft.Faded(0.5f));
    Skin::Draw(painter, name, size - frame * 2, Tint());
}
