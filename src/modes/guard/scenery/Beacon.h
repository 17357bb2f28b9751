#pragma once

#include "platform/ui/Shapes.h"

// A beacon tower from y -16 to 66, with its centre at x 0. A burning one has a fire above its battlements.
struct Beacon {
    static constexpr float TowerTopY = 57;

    static void Draw(Painter& painter, bool isBurning, float time);
    // The wall along the ridge of a mountain from Land::PaintMountain. firelight: 0 to 1, brightness of the light from
    // a burning beacon.
    static Mesh PaintRidgeWall(const Mesh& mountain, glm::vec2 size, float firelight);
};
