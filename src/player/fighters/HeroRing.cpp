#include "player/fighters/HeroRing.h"

#include <algorithm>
#include <cmath>

#include "platform/ui/Ink.h"

namespace {

// Radius and stroke width of the ring meshes. All rings share these meshes, which are scaled when drawn.
constexpr float Made = 200, Width = 24;

Mesh PaintRing(float from, float to, float width, bool isRound = false) {
    return Ink::PaintArc({0, 0}, Made - Width / 2, from, to, {.width = width, .wet = 1, .isRound = isRound});
}

}  // namespace

void EquipRing::Draw(Painter& painter) {
    constexpr float Half = 24;  // half the angle of an arc, in degrees
    static const Mesh arc = PaintRing(Half, -Half, Width);
    static const Mesh shine = [] {
        Mesh layers;
        for (float out = 9; out > 0; --out) {
            layers.Add(PaintRing(Half + out, -Half - out, Width * (1 + out * 0.24f), true));
        }
        return layers;
    }();
    const float scale = std::min(size.x, size.y) / 2 / Made;
    for (size_t i = 0; i < arcs.size(); ++i) {
        painter.Push({0, 0}, 120 - 60 * static_cast<float>(i), glm::vec2(scale));
        if (arcs[i] == Arc::Ready) painter.Draw(shine, Ink::Light.Faded(0.09f));
        painter.Draw(arc, arcs[i] == Arc::Worn ? Tint() : arcs[i] == Arc::Ready ? Ink::Light : Ink::Wash.Faded(0.2f));
        painter.Pop();
    }
}

void FillRing::Draw(Painter& painter) {
    static const Mesh ring = PaintRing(90, -270, Width * 0.8f);
    painter.Push({0, 0}, 0, glm::vec2(std::min(size.x, size.y) / 2 / Made));
    if (fill > 0) painter.Draw(ring, Tint(), std::min(fill, 1.0f));
    painter.Pop();
}
