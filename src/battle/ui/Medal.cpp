/*
 * Paints the round battle icons from plain shapes: a medal with a text on a coloured disc, a dark
 * shade of the same outline, and a ring for time. The medal takes its text and colour from the
 * seal that belongs to its sprite name. All three share one rim colour, so they match when laid
 * over each other.
 */
#include "battle/ui/Medal.h"

#include <algorithm>

#include "platform/ui/Ink.h"
#include "platform/ui/Skin.h"

static constexpr Color RimColor = Color::Bytes(44, 38, 36);

void Medal::DrawUnclipped(Painter& painter) {
    const float radius = std::min(size.x, size.y) / 2;
    const Seal seal = Skin::SealOf(name);
    // The tint's alpha is replaced by 1, so a translucent tint changes the colours but doesn't
    // make the medal see-through.
    const auto applyTint = [tint = Tint().WithAlpha(1)](const Color& color) { return color * tint; };
    painter.Ellipse({0, 0}, glm::vec2(radius), RimColor, RimColor);
    const Color backgroundColor = applyTint(seal.color);
    painter.Ellipse({0, 0}, glm::vec2(radius * 0.94f), Color::Mix(backgroundColor, Color{}, 0.08f),
                    Color::Mix(backgroundColor, RimColor, 0.12f));
    painter.Ring({0, 0}, glm::vec2(radius * 0.78f), std::max(1.0f, radius * 0.02f),
                 applyTint(Ink::Paper).WithAlpha(0.45f));
    // Limits the text to 1.45 radii in width: a text 2 wide at size 1 gets 0.725 radii, while one
    // 1 wide stops at the upper limit of 1.1. The 0.1 prevents a division by zero for an empty
    // text.
    const float fontSize = radius * std::min(1.1f, 1.45f / std::max(Painter::Measure(seal.text, 1).x, 0.1f));
    painter.Text({0, 0}, seal.text, fontSize, applyTint(Color::Bytes(255, 246, 226)));
}

void MedalShade::DrawUnclipped(Painter& painter) {
    const Color shadeColor = RimColor.WithAlpha(0.72f);
    painter.Ellipse({0, 0}, size / 2.0f, shadeColor, shadeColor);
}

void TimeRing::Draw(Painter& painter) {
    const float width = size.x * 0.075f, radius = (size.x - width) / 2;
    // The arc is painted again only when the width has changed; progress merely selects how much
    // of the finished mesh is drawn.
    if (m_paintedSize != size.x) {
        m_ringMesh =
            Ink::PaintArc({0, 0}, radius, 90, -270, {.width = width, .wetFraction = 1, .hasRoundStart = false});
        m_paintedSize = size.x;
    }
    painter.Ellipse({0, 0}, size / 2.0f, RimColor, RimColor);
    if (m_filledFraction > 0) painter.Draw(m_ringMesh, Tint(), std::min(m_filledFraction, 1.0f));
}
