#include "platform/ui/Sprite.h"

#include <algorithm>
#include <cmath>

#include "platform/base/Text.h"
#include "platform/ui/Painter.h"
#include "platform/ui/Skin.h"
#include "platform/ui/Theme.h"

std::optional<bool> Sprite::IsDarkAt(glm::vec2) const {
    return name.empty() ? std::nullopt : std::optional(Skin::IsDark(name));
}

void Sprite::Draw(Painter& painter) {
    if (name.empty() || size.x <= 0 || size.y <= 0) return;
    const float part = std::isfinite(fill) ? std::clamp(fill, 0.0f, 1.0f) : 0;
    const bool isBar = name == Skin::Bar;
    if (isBar) painter.Box({0, 0}, size, std::min(size.x, size.y) / 2, Theme::Soft.Faded(0.38f));
    if (part <= 0) return;
    glm::vec2 shown = size, place(0);
    const int axis = fillDirection == Fill::Horizontal ? 0 : 1;
    shown[axis] *= part;
    // A progress bar is at least as long as its two round ends.
    if (isBar) shown[axis] = std::max(shown[axis], std::min(size.x, size.y));
    place[axis] = (shown[axis] - size[axis]) / 2;
    if (isBar) {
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

// A hanging scroll with a written character in front of a pale sun, and a small seal as signature.
void Picture::DrawWhole(Painter& painter) {
    const float side = std::min(size.x, size.y), frame = side * 0.05f;
    const glm::vec2 inside = size - frame * 2;
    const Seal seal = Skin::SealOf(name);
    painter.Box({0, -2}, size, frame, Ink::Black.Faded(0.25f));
    painter.Box({0, 0}, size, frame, Theme::Card);
    painter.Box({0, 0}, inside, frame * 0.5f, Ink::Paper, Color::Mix(Ink::Wash, seal.color, 0.2f));
    painter.Ellipse({0, side * 0.04f}, glm::vec2(side * 0.38f), seal.color.Faded(0.3f), seal.color.Faded(0.14f));
    const float count = static_cast<float>(std::max(1, Text::Length(seal.text)));
    painter.Text({0, side * 0.04f}, seal.text, side * 0.62f / count, Ink::Black);
    const float mark = side * 0.09f;
    painter.Box((glm::vec2(inside.x, -inside.y) - glm::vec2(mark, -mark) * 2.0f) * 0.5f, glm::vec2(mark), mark * 0.15f,
                seal.color);
}
