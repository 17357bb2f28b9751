#pragma once

#include <vector>

#include "platform/ui/Ink.h"

// Characters written by hand, with a brush that is pressed and lifted.
namespace Ink {

struct Press {
    float x, y, width;
};
struct BrushStroke {
    std::vector<Press> way;  // in a box of 100 x 100 around the character's middle
    float dry = 0.25f;       // how much paper shows between its hairs at its end
    float from = 0.45f;      // the part of its way at which that begins
};

// White, to be drawn in any colour. Its strokes lie in the order of writing, so a part of it is what has been written.
Mesh Write(const std::vector<BrushStroke>& strokes, glm::vec2 middle, float size, int seed);

}  // namespace Ink
