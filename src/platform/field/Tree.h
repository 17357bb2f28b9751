#pragma once

#include "platform/field/Renderer.h"

// A pine tree; its shape depends on the seed.
class Tree : public Renderer {
public:
    int seed = 1;
    float height = 5;
    Color color = Color::Bytes(72, 104, 84);

    void Paint(Painter& painter) override;
    void PaintWithCamera(Painter& painter, const Camera& camera) override;  // skips a tree outside of the screen
};
