/*
 * Builds blossoms, buds and twigs as meshes that callers can keep and draw. Parts added later lie
 * on top, so each function adds its shapes from back to front.
 */
#include "platform/ui/Plum.h"

#include <algorithm>
#include <cmath>
#include <glm/common.hpp>
#include <glm/trigonometric.hpp>

namespace Plum {

using Ink::EllipsePoints;

Mesh PaintBlossom(glm::vec2 position, float radius, const Colors& colors, float degrees, bool hasStamens) {
    Mesh mesh;
    // Petal centres lie 0.56 radii out, starting at the top. Neighbours are about 0.66 radii apart
    // but each petal is 0.94 wide, so they overlap without holes.
    for (const glm::vec2 petalCenter :
         EllipsePoints(position, glm::vec2(radius * 0.56f), 5, 90 + degrees, 450 + degrees)) {
        // The gradient's centre is pulled 62% towards the middle of the blossom, 0.35 radii from
        // the petal's own centre and thus still inside its edge at 0.47.
        mesh.Add(Ink::RadialGradient(EllipsePoints(petalCenter, glm::vec2(radius * 0.47f), 18),
                                     glm::mix(petalCenter, position, 0.62f), colors.inner, colors.outer,
                                     std::min(1.2f, radius * 0.08f)));
    }
    if (!hasStamens) return mesh;
    for (int i = 0; i < 10; ++i) {
        // Steps of 36 degrees put the even, longer stamens along the petals and the odd, shorter
        // ones between them.
        const float angle = glm::radians(90 + degrees + 36.0f * static_cast<float>(i));
        const glm::vec2 stamenEnd =
            position + glm::vec2(std::cos(angle), std::sin(angle)) * radius * (i % 2 ? 0.42f : 0.5f);
        mesh.Add(Ink::Line({position, stamenEnd}, std::max(1.0f, radius * 0.05f), Color::Bytes(255, 236, 190)));
        mesh.Add(Ink::RadialGradient(EllipsePoints(stamenEnd, glm::vec2(radius * 0.07f), 8), stamenEnd,
                                     Color::Bytes(255, 226, 130), Color::Bytes(226, 160, 60), 0.6f));
    }
    return mesh;
}

Mesh PaintOutlinedBlossom(glm::vec2 position, float radius, float width, Color outlineColor, const Colors& colors,
                          float degrees) {
    Mesh mesh;
    for (const glm::vec2 petalCenter :
         EllipsePoints(position, glm::vec2(radius * 0.56f), 5, 90 + degrees, 450 + degrees)) {
        // All enlarged petals come before the blossom, which then covers their inner parts; only a
        // border of the given width remains around the whole flower.
        mesh.Add(Ink::Shape(EllipsePoints(petalCenter, glm::vec2(radius * 0.47f + width), 24), outlineColor));
    }
    mesh.Add(PaintBlossom(position, radius, colors, degrees, false));
    return mesh;
}

Mesh PaintBud(glm::vec2 position, float radius) {
    return Ink::RadialGradient(EllipsePoints(position, glm::vec2(radius), 12), position, Color::Bytes(248, 170, 168),
                               Color::Bytes(190, 50, 62));
}

Mesh PaintTwig(const Ink::Polyline& points, float startWidth, float endWidth, int seed) {
    constexpr Color Bark = Color::Bytes(58, 44, 38), Highlight = Color::Bytes(124, 101, 84, 150);
    // startWidth must not be zero, since the taper is relative to it.
    const float taper = endWidth / startWidth;
    Ink::Polyline path = Ink::Curve(points);
    Mesh mesh = Ink::Recolored(
        Ink::PaintStroke(
            path,
            {.width = startWidth, .wetFraction = 1, .endWidthScale = taper, .hasRoundStart = false, .seed = seed}),
        Bark);
    // The bark is already painted, so its path can be reused for the highlight. With a startWidth
    // of 10 it moves by (-1.4, 1.8) and is 4 wide, which stays within the bark's half width of 5
    // at the thick end.
    for (glm::vec2& point : path) point += glm::vec2(-startWidth * 0.14f, startWidth * 0.18f);
    mesh.Add(Ink::Recolored(Ink::PaintStroke(path, {.width = startWidth * 0.4f,
                                                    .wetFraction = 0.5f,
                                                    .startWidthScale = 0.7f,
                                                    .endWidthScale = std::max(0.3f, taper),
                                                    .seed = seed}),
                            Highlight));
    return mesh;
}

}  // namespace Plum
