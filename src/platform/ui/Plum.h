#pragma once

#include "platform/ui/Shapes.h"

// Plum blossoms: twigs, buds, and flowers with five round petals.
namespace Plum {

struct Colors {
    Color outer, inner;
};
constexpr Colors Red{Color::Bytes(206, 56, 66), Color::Bytes(250, 190, 186)};
constexpr Colors Painted{Color::Bytes(190, 30, 42), Color::Bytes(240, 124, 114)};

Mesh PaintBlossom(glm::vec2 position, float radius, const Colors& colors, float degrees = 0, bool hasStamens = true);
// Only the outline of a blossom.
Mesh PaintOutlinedBlossom(glm::vec2 position, float radius, float width, Color outlineColor, const Colors& colors,
                          float degrees = 0);
Mesh PaintBud(glm::vec2 position, float radius);
Mesh PaintTwig(const Ink::Polyline& points, float startWidth, float endWidth, int seed);

}  // namespace Plum
