#include "platform/field/Backdrop.h"

#include <algorithm>
#include <array>
#include <cmath>

#include "platform/ui/Screen.h"

namespace {

constexpr Color Sky = Color::Bytes(245, 238, 222);

struct Range {
    float height;    // average height of the ridge line above the horizon
    float swing;     // amplitude of the ridge line's waves
    float strength;  // opacity of the mountains
    float depth;     // height of the painted slope below the ridge line
    float drift;     // parallax: interface units that the mountains move per metre of camera movement
};
// The mountain ranges, from back to front.
constexpr std::array Ranges = {Range{235, 70, 0.30f, 220, 3}, Range{190, 48, 0.42f, 230, 5},
                               Range{130, 72, 0.62f, 260, 9}};

// The outline of a mountain range: a sum of waves, shifted by the seed.
float Outline(const Range& range, float x, float phase) {
    return range.height +
           range.swing * (0.62f * std::sin(x * 0.0068f + phase) + 0.30f * std::sin(x * 0.0131f + 2.1f * phase) +
                          0.08f * std::sin(x * 0.031f + 3.7f * phase));
}

}  // namespace

void Backdrop::PaintSeen(Painter& painter, const Camera& camera) {
    constexpr float Step = 16;
    const glm::vec2 half = Screen::Half();
    const float edge = std::ceil(half.x / Step) * Step;
    painter.Box({0, 0}, 2.0f * half, 0, Tinted(Sky), Tinted(Ink::Paper));
    for (size_t i = 0; i < Ranges.size(); ++i) {
        const Range& range = Ranges[i];
        const float phase = seed * 2.3f + i * 1.9f;
        const float shift = camera.gameObject->Position().x * range.drift;
        const Color top = Tinted(hills).Faded(range.strength), bottom = top.WithAlpha(0);
        for (float x = -edge; x < edge; x += Step) {
            const float left = horizon + Outline(range, x + shift, phase);
            const float right = horizon + Outline(range, x + Step + shift, phase);
            // The colour fades out in three steps, so that the mist looks soft; the first point is the soft edge above
            // the outline.
            const std::array points = {1.2f, 0.0f, -0.35f * range.depth, -0.7f * range.depth, -range.depth};
            const std::array shades = {bottom, top, top.Faded(0.62f), top.Faded(0.22f), bottom};
            for (size_t part = 0; part + 1 < points.size(); ++part) {
                const std::array<glm::vec2, 4> corners = {{{x, left + points[part]},
                                                           {x + Step, right + points[part]},
                                                           {x + Step, right + points[part + 1]},
                                                           {x, left + points[part + 1]}}};
                painter.Fan(corners, std::array{shades[part], shades[part], shades[part + 1], shades[part + 1]});
            }
        }
    }
    const float height = horizon + 60 + half.y;
    painter.Box({0, height / 2 - half.y}, {2 * half.x, height}, 0, Tinted(ground).WithAlpha(0), Tinted(ground));
}

void RuledField::PaintSeen(Painter& painter, const Camera& camera) {
    const glm::vec3 middle = gameObject->Position();
    const Color ink = Tinted(Ink::Black).Faded(0.28f);
    const auto line = [&](float fromX, float fromZ, float toX, float toZ) {
        const glm::vec3 from = camera.ToScreen(middle + glm::vec3(fromX, 0, fromZ));
        const glm::vec3 to = camera.ToScreen(middle + glm::vec3(toX, 0, toZ));
        if (from.z < camera.nearest || to.z < camera.nearest) return;
        painter.Line({from.x, from.y}, {to.x, to.y}, 1, 1, ink);
    };
    const glm::vec2 half = size / 2.0f;
    for (int i = 0; i <= columns; ++i) {
        const float x = -half.x + size.x * i / columns;
        line(x, -half.y, x, half.y);
    }
    for (int i = 0; i <= rows; ++i) {
        const float z = -half.y + size.y * i / rows;
        line(-half.x, z, half.x, z);
    }
}
