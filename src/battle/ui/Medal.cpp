#include "battle/ui/Medal.h"

#include <algorithm>

#include "platform/ui/Ink.h"
#include "platform/ui/Skin.h"

static constexpr Color Rim = Color::Bytes(44, 38, 36);

void Medal::DrawWhole(Painter& painter) {
    const float radius = std::min(size.x, size.y) / 2;
    const Seal seal = Skin::SealOf(name);
    const auto tinted = [tint = Tint().WithAlpha(1)](const Color& color) { return color * tint; };
    painter.Ellipse({0, 0}, glm::vec2(radius), Rim, Rim);
    const Color ground = tinted(seal.color);
    painter.Ellipse({0, 0}, glm::vec2(radius * 0.94f), Color::Mix(ground, Color{}, 0.08f),
                    Color::Mix(ground, Rim, 0.12f));
    painter.Ring({0, 0}, glm::vec2(radius * 0.78f), std::max(1.0f, radius * 0.02f),
                 tinted(Ink::Paper).WithAlpha(0.45f));
    const float letter = radius * std::min(1.1f, 1.45f / std::max(Painter::Measure(seal.text, 1).x, 0.1f));
    painter.Text({0, 0}, seal.text, letter, tinted(Color::Bytes(255, 246, 226)));
}

void MedalShade::DrawWhole(Painter& painter) {
    const Color shade = Rim.WithAlpha(0.72f);
    painter.Ellipse({0, 0}, size / 2.0f, shade, shade);
}

void TimeRing::Draw(Painter& painter) {
    const float width = size.x * 0.075f, radius = (size.x - width) / 2;
    if (m_made != size.x) {
        m_mesh = Ink::PaintArc({0, 0}, radius, 90, -270, {.width = width, .wet = 1, .isRound = false});
        m_made = size.x;
    }
    painter.Ellipse({0, 0}, size / 2.0f, Rim, Rim);
    if (m_part > 0) painter.Draw(m_mesh, Tint(), std::min(m_part, 1.0f));
}
