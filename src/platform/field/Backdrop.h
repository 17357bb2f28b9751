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

// A grid of thin lines on the ground in perspective, centred on its object, to mark a battlefield.
class GroundGrid : public Renderer {
public:
    glm::vec2 size{30, 12};  // width and depth in metres
    int columns = 6;
    int rows = 3;

    GroundGrid() { drawOrder = -50; }
    void PaintWithCamera(Painter& painter, const Camera& camera) override;
};
