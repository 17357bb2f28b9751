#include "platform/ui/Plum.h"

#include <algorithm>
#include <cmath>
#include <glm/common.hpp>
#include <glm/trigonometric.hpp>

namespace Plum {

using Ink::Oval;

Mesh Blossom(glm::vec2 place, float radius, const Colors& colors, float turn, bool hasThreads) {
    Mesh mesh;
    for (const glm::vec2 middle : Oval(place, glm::vec2(radius * 0.56f), 5, 90 + turn, 450 + turn)) {
        mesh.Add(Ink::Bulge(Oval(middle, glm::vec2(radius * 0.47f), 18), glm::mix(middle, place, 0.62f), colors.inner,
                            colors.outer, std::min(1.2f, radius * 0.08f)));
    }
    if (!hasThreads) return mesh;
    for (int i = 0; i < 10; ++i) {
        const float angle = glm::radians(90 + turn + 36.0f * static_cast<float>(i));
        const glm::vec2 end = place + glm::vec2(std::cos(angle), std::sin(angle)) * radius * (i % 2 ? 0.42f : 0.5f);
        mesh.Add(Ink::Line({place, end}, std::max(1.0f, radius * 0.05f), Color::Bytes(255, 236, 190)));
        mesh.Add(Ink::Bulge(Oval(end, glm::vec2(radius * 0.07f), 8), end, Color::Bytes(255, 226, 130),
                            Color::Bytes(226, 160, 60), 0.6f));
    }
    return mesh;
}

Mesh Outline(glm::vec2 place, float radius, float width, Color line, const Colors& colors, float turn) {
    Mesh mesh;
    for (const glm::vec2 middle : Oval(place, glm::vec2(radius * 0.56f), 5, 90 + turn, 450 + turn)) {
        mesh.Add(Ink::Shape(Oval(middle, glm::vec2(radius * 0.47f + width), 24), line));
    }
    mesh.Add(Blossom(place, radius, colors, turn, false));
    return mesh;
}

Mesh Bud(glm::vec2 place, float radius) {
    return Ink::Bulge(Oval(place, glm::vec2(radius), 12), place, Color::Bytes(248, 170, 168),
                      Color::Bytes(190, 50, 62));
}

Mesh Twig(const Ink::Polyline& points, float from, float to, int seed) {
    constexpr Color Bark = Color::Bytes(58, 44, 38), Lit = Color::Bytes(124, 101, 84, 150);
    const float thin = to / from;
    Ink::Polyline way = Ink::Curve(points);
    Mesh mesh =
        Ink::Tinted(Ink::Paint(way, {.width = from, .wet = 1, .to = thin, .isRound = false, .seed = seed}), Bark);
    for (glm::vec2& point : way) point += glm::vec2(-from * 0.14f, from * 0.18f);
    mesh.Add(Ink::Tinted(
        Ink::Paint(way, {.width = from * 0.4f, .wet = 0.5f, .from = 0.7f, .to = std::max(0.3f, thin), .seed = seed}),
        Lit));
    return mesh;
}

}  // namespace Plum
