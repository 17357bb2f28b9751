#pragma once

#include "platform/ui/Shapes.h"

// A tower of the long wall. It stands around (0, 0), some 66 high; a called one burns in a basket above its
// battlements.
struct Beacon {
    static constexpr float Top = 57;

    static void Draw(Painter& painter, bool isBurning, float time);
    // The wall over a mountain of Land::PaintMountain, lit by a fire from 0 to 1.
    static Mesh PaintWall(const Mesh& mountain, glm::vec2 size, float fire);
};
