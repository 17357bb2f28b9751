#pragma once

#include <vector>

#include "platform/ui/Ink.h"

// Handwritten characters, as brush strokes with varying pressure.
namespace Ink {

struct BrushPoint {
    float x, y, width;
};
struct BrushStroke {
    std::vector<BrushPoint> points;  // points of the stroke, in a box of 100 x 100 units around the character's centre
    float dryness = 0.25f;           // how much of the paper is visible at the stroke's end, 0 to 1
    float dryStartFraction = 0.45f;  // fraction of the stroke's length at which it becomes dry
};

// Returns a white mesh, to be tinted when drawn. Its triangles are in writing order, so drawing a part of it shows the
// text being written.
Mesh PaintHandwriting(const std::vector<BrushStroke>& strokes, glm::vec2 center, float size, int seed);

}  // namespace Ink
