/*
 * Draws a named picture around the origin, cut to its filled fraction. Sprite::Draw deals with
 * empty sizes, progress bars, clipping and mirroring, then calls the virtual DrawUnclipped for the
 * whole picture: Sprite leaves it to Skin, Picture paints a scroll from its seal. A bar is
 * finished in Draw itself.
 */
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
    const float fraction = std::isfinite(fillFraction) ? std::clamp(fillFraction, 0.0f, 1.0f) : 0;
    const bool isBar = name == Skin::Bar;
    // The track comes before the test for an empty fraction, so a bar at 0 still shows it.
    if (isBar) painter.Box({0, 0}, size, std::min(size.x, size.y) / 2, Theme::SecondaryText.Faded(0.38f));
    if (fraction <= 0) return;
    glm::vec2 visibleSize = size, center(0);
    const int axis = fillDirection == FillDirection::Horizontal ? 0 : 1;
    visibleSize[axis] *= fraction;
    // A progress bar is at least as long as its two round ends.
    if (isBar) visibleSize[axis] = std::max(visibleSize[axis], std::min(size.x, size.y));
    // Moves the visible part to the left or lower end: a width of 200 at 0.25 leaves 50 around
    // -75, from -100 to -25.
    center[axis] = (visibleSize[axis] - size[axis]) / 2;
    if (isBar) {
        const Color barColor = Tint() == Color{} ? Theme::Good : Tint();
        painter.Box(center, visibleSize, std::min(size.x, size.y) / 2, barColor);
        return;
    }
    if (fraction < 1) painter.PushClip(center, visibleSize);
    // Mirrored inside the clip, so the picture flips but the filled end stays where it is.
    if (isMirrored) painter.Push({0, 0}, 0, {-1, 1}, 1);
    DrawUnclipped(painter);
    if (isMirrored) painter.Pop();
    if (fraction < 1) painter.PopClip();
}

void Sprite::DrawUnclipped(Painter& painter) {
    Skin::Draw(painter, name, size, Tint());
}

// A hanging scroll with a written character in front of a pale sun, and a small seal as signature.
void Picture::DrawUnclipped(Painter& painter) {
    const float side = std::min(size.x, size.y), frameWidth = side * 0.05f;
    const glm::vec2 innerSize = size - frameWidth * 2;
    const Seal seal = Skin::SealOf(name);
    painter.Box({0, -2}, size, frameWidth, Ink::Black.Faded(0.25f));
    painter.Box({0, 0}, size, frameWidth, Theme::Card);
    painter.Box({0, 0}, innerSize, frameWidth * 0.5f, Ink::Paper, Color::Mix(Ink::Wash, seal.color, 0.2f));
    painter.Ellipse({0, side * 0.04f}, glm::vec2(side * 0.38f), seal.color.Faded(0.3f), seal.color.Faded(0.14f));
    // At least 1, so that an empty text doesn't divide by zero; two characters get 0.31 of the
    // side each.
    const float count = static_cast<float>(std::max(1, Text::Length(seal.text)));
    painter.Text({0, side * 0.04f}, seal.text, side * 0.62f / count, Ink::Black);
    const float sealSize = side * 0.09f;
    painter.Box((glm::vec2(innerSize.x, -innerSize.y) - glm::vec2(sealSize, -sealSize) * 2.0f) * 0.5f,
                glm::vec2(sealSize), sealSize * 0.15f, seal.color);
}
