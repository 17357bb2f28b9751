#pragma once

#include "platform/ui/Shapes.h"

// A beacon tower, centred at the origin and about 66 units high. A burning one has a fire above its battlements.
struct Beacon {
    static constexpr float Top = 57;

    static void Draw(Painter& painter, bool isBurning, float time);
    // The wall along the ridge of a mountain from Land::PaintMountain, lit by a fire from 0 to 1.
    static Mesh PaintWall(const Mesh& mountain, glm::vec2 size, float fire);
};
