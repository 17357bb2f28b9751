#pragma once

#include "platform/field/Renderer.h"

// The background of a scene: ink mountains in several layers with mist between them, which move with a parallax effect.
class Backdrop : public Renderer {
public:
    int seed = 1;  // varies the shape of the mountains
    Color hillColor = Color::Bytes(112, 132, 114);
    Color groundColor = Color::Bytes(203, 184, 146);  // colour at the lower edge
    float horizonY = -30;

    Backdrop() { drawOrder = -100; }
    void PaintWithCamera(Painter& painter, const Camera& camera) override;
};
