/*
 * Draws the two rings for a hero's picture, one with an arc per equipment slot and one filled by
 * progress. Both paint their meshes on the first draw, keep them in static variables and scale
 * them to the widget's size.
 */
#include "player/fighters/HeroRing.h"

#include <algorithm>
#include <cmath>

#include "platform/ui/Ink.h"

namespace {

// Radius and stroke width of the ring meshes. All rings share these meshes, which are scaled when drawn.
constexpr float MeshRadius = 200, ArcWidth = 24;

Mesh PaintRingArc(float startDegrees, float endDegrees, float width, bool isRound = false) {
    return Ink::PaintArc({0, 0}, MeshRadius - ArcWidth / 2, startDegrees, endDegrees,
                         {.width = width, .wetFraction = 1, .hasRoundStart = isRound});
}

}  // namespace

void EquipRing::Draw(Painter& painter) {
    constexpr float HalfAngle = 24;  // half the angle of an arc, in degrees
    static const Mesh arcMesh = PaintRingArc(HalfAngle, -HalfAngle, ArcWidth);
    static const Mesh glowMesh = [] {
        Mesh glowLayers;
        // Nine strokes from wide to narrow, 75.84 down to 29.76 units, form a glow that spreads
        // beyond the arc on all sides.
        for (float spread = 9; spread > 0; --spread) {
            glowLayers.Add(
                PaintRingArc(HalfAngle + spread, -HalfAngle - spread, ArcWidth * (1 + spread * 0.24f), true));
        }
        return glowLayers;
    }();
    const float scale = std::min(size.x, size.y) / 2 / MeshRadius;
    for (size_t i = 0; i < arcStates.size(); ++i) {
        // Arcs 0, 1 and 2 are turned to 120, 60 and 0 degrees, and so on. Each spans 48 degrees,
        // so 12 degrees stay free between neighbours.
        painter.Push({0, 0}, 120 - 60 * static_cast<float>(i), glm::vec2(scale));
        if (arcStates[i] == ArcState::Ready) painter.Draw(glowMesh, Ink::Light.Faded(0.09f));
        painter.Draw(arcMesh, arcStates[i] == ArcState::Worn    ? Tint()
                              : arcStates[i] == ArcState::Ready ? Ink::Light
                                                                : Ink::Wash.Faded(0.2f));
        painter.Pop();
    }
}

void ProgressRing::Draw(Painter& painter) {
    static const Mesh ringMesh = PaintRingArc(90, -270, ArcWidth * 0.8f);
    painter.Push({0, 0}, 0, glm::vec2(std::min(size.x, size.y) / 2 / MeshRadius));
    // Values above 1 draw a full ring, and 0 or less draws nothing.
    if (fillFraction > 0) painter.Draw(ringMesh, Tint(), std::min(fillFraction, 1.0f));
    painter.Pop();
}
