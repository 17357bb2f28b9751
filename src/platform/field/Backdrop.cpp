#include "platform/field/Backdrop.h"

#include <algorithm>
#include <array>
#include <cmath>

#include "platform/ui/Screen.h"

namespace {

constexpr Color SkyColor = Color::Bytes(245, 238, 222);

struct MountainRange {
    float height;     // average height of the ridge line above the horizon
    float amplitude;  // amplitude of the ridge line's waves
    float opacity;
    float slopeHeight;     // height of the painted slope below the ridge line
    float parallaxFactor;  // parallax: interface units that the mountains move per metre of camera movement
};
// The mountain ranges, from back to front.
constexpr std::array MountainRanges = {MountainRange{235, 70, 0.30f, 220, 3}, MountainRange{190, 48, 0.42f, 230, 5},
                                       MountainRange{130, 72, 0.62f, 260, 9}};

// The outline of a mountain range: a sum of waves, shifted by the seed.
float RidgeHeightAt(const MountainRange& range, float x, float phase) {
    return range.height +
           range.amplitude * (0.62f * std::sin(x * 0.0068f + phase) + 0.30f * std::sin(x * 0.0131f + 2.1f * phase) +
                              0.08f * std::sin(x * 0.031f + 3.7f * phase));
}

}  // namespace

void Backdrop::PaintWithCamera(Painter& painter, const Camera& camera) {
    constexpr float Step = 16;
    const glm::vec2 halfScreen = Screen::HalfSize();
    const float endX = std::ceil(halfScreen.x / Step) * Step;
    painter.Box({0, 0}, 2.0f * halfScreen, 0, Tinted(SkyColor), Tinted(Ink::Paper));
    for (size_t i = 0; i < MountainRanges.size(); ++i) {
        const MountainRange& range = MountainRanges[i];
        const float phase = seed * 2.3f + i * 1.9f;
        const float parallaxShift = camera.gameObject->Position().x * range.parallaxFactor;
        const Color topColor = Tinted(hillColor).Faded(range.opacity), transparent = topColor.WithAlpha(0);
        for (float x = -endX; x < endX; x += Step) {
            const float leftY = horizonY + RidgeHeightAt(range, x + parallaxShift, phase);
            const float rightY = horizonY + RidgeHeightAt(range, x + Step + parallaxShift, phase);
            // The colour fades out in three steps, so that the mist looks soft; the first point is the soft edge above
            // the outline.
            const std::array levelHeights = {1.2f, 0.0f, -0.35f * range.slopeHeight, -0.7f * range.slopeHeight,
                                             -range.slopeHeight};
            const std::array levelColors = {transparent, topColor, topColor.Faded(0.62f), topColor.Faded(0.22f),
                                            transparent};
            for (size_t level = 0; level + 1 < levelHeights.size(); ++level) {
                const std::array<glm::vec2, 4> quad = {{{x, leftY + levelHeights[level]},
                                                        {x + Step, rightY + levelHeights[level]},
                                                        {x + Step, rightY + levelHeights[level + 1]},
                                                        {x, leftY + levelHeights[level + 1]}}};
                painter.Fan(quad, std::array{levelColors[level], levelColors[level], levelColors[level + 1],
                                             levelColors[level + 1]});
            }
        }
    }
    const float groundHeight = horizonY + 60 + halfScreen.y;
    painter.Box({0, groundHeight / 2 - halfScreen.y}, {2 * halfScreen.x, groundHeight}, 0,
                Tinted(groundColor).WithAlpha(0), Tinted(groundColor));
}
