#pragma once

#include "platform/ui/Shapes.h"

// Plum blossoms: twigs, buds, and flowers with five round petals.
namespace Plum {

struct Colors {
    Color outer, inner;
};
constexpr Colors Red{Color::Bytes(206, 56, 66), Color::Bytes(250, 190, 186)};
constexpr Colors Painted{Color::Bytes(190, 30, 42), Color::Bytes(240, 124, 114)};

Mesh Blossom(glm::vec2 place, float radius, const Colors& colors, float turn = 0, bool hasThreads = true);
// Only the outline of a blossom.
Mesh Outline(glm::vec2 place, float radius, float width, Color line, const Colors& colors, float turn = 0);
Mesh Bud(glm::vec2 place, float radius);
Mesh Twig(const Ink::Polyline& points, float from, float to, int seed);

}  // namespace Plum
