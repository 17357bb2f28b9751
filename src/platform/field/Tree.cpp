/*
 * Paints a pine from its shadow upwards: a bent, tapering trunk, then branches with clusters of
 * needles. The shape is computed anew from `seed` and `height` at each call. PaintWithCamera comes
 * first and reaches Paint through the base class, which also sets the fog that Tinted applies.
 */
#include "platform/field/Tree.h"

#include <cmath>

#include "platform/ui/Screen.h"

void Tree::Paint(Painter& painter) {
    constexpr int TrunkSegments = 5;
    const Color barkColor = Tinted(Color::Bytes(86, 66, 50));
    const auto bendAt = [&](int i) { return std::sin(seed * 2.1f + i * 1.7f); };
    // The bend is multiplied by the height fraction, so the trunk always starts exactly at the
    // origin.
    const auto trunkPointAt = [&](int i) {
        const float heightFraction = static_cast<float>(i) / TrunkSegments;
        return glm::vec2(height * 0.09f * bendAt(i) * heightFraction, height * 0.82f * heightFraction);
    };
    const auto widthAt = [&](int i) { return height * 0.07f * (1 - 0.75f * i / TrunkSegments); };

    painter.Ellipse({0, 0}, {height * 0.3f, height * 0.06f}, Ink::Black.WithAlpha(0.3f), Ink::Black.WithAlpha(0));
    for (int i = 0; i < TrunkSegments; ++i) {
        painter.Line(trunkPointAt(i), trunkPointAt(i + 1), widthAt(i), widthAt(i + 1), barkColor);
        // Round discs close the wedge-shaped gaps where two trunk segments meet at an angle.
        if (i) painter.Ellipse(trunkPointAt(i), glm::vec2(widthAt(i) / 2), barkColor, barkColor);
    }

    // Flat clusters of needles at the ends of the branches, lighter at the top.
    for (int i = 2; i <= TrunkSegments; ++i) {
        // Branches alternate: 2 left, 3 right, 4 left. The last gets 0, which puts its cluster on
        // top of the trunk.
        const float side = i == TrunkSegments ? 0 : i % 2 ? 1 : -1;
        // Branches shorten upwards: for a height of 5 m, 1.25 m at point 2 and 0.8 m at point 4.
        const float branchLength = height * (0.34f - 0.045f * i);
        const glm::vec2 branchEnd = trunkPointAt(i) + glm::vec2(side * branchLength, height * 0.03f);
        painter.Line(trunkPointAt(i), branchEnd, widthAt(i) * 0.6f, widthAt(i) * 0.3f, barkColor);
        const glm::vec2 clusterSize(height * (0.25f - 0.02f * i), height * 0.075f);
        for (int puffIndex = 0; puffIndex < 3; ++puffIndex) {
            const glm::vec2 position = branchEnd + glm::vec2((puffIndex - 1) * clusterSize.x * 0.6f,
                                                             clusterSize.y * (0.5f + 0.3f * bendAt(i + puffIndex)));
            const glm::vec2 size = clusterSize * glm::vec2(0.75f, 1);
            const Color needleColor = Tinted(Color::Mix(color, Ink::Black, 0.12f * puffIndex));
            painter.Ellipse(position, size, needleColor, needleColor.Faded(0.9f));
            painter.Ellipse(position + glm::vec2(0, size.y * 0.35f), size * 0.7f, Ink::Paper.WithAlpha(0.16f),
                            Ink::Paper.WithAlpha(0));
        }
    }
}

void Tree::PaintWithCamera(Painter& painter, const Camera& camera) {
    const glm::vec3 screenPosition = camera.ToScreen(DrawnPosition());
    // The needles reach about 0.57 of the height sideways, so 0.6 keeps a tree until it is wholly
    // outside.
    const float halfWidth = 0.6f * height * gameObject->Scale().x * camera.UnitsPerMeter(screenPosition.z);
    if (std::abs(screenPosition.x) - halfWidth < Screen::HalfSize().x) Renderer::PaintWithCamera(painter, camera);
}
