#pragma once

#include "platform/field/Renderer.h"

// The background of a scene: ink mountains in several layers with mist between them, which move with a parallax effect.
class Backdrop : public Renderer {
public:
    int seed = 1;  // varies the shape of the mountains
    Color hills = Color::Bytes(112, 132, 114);
    Color ground = Color::Bytes(203, 184, 146);  // colour at the lower edge
    float horizon = -30;                         // y of the horizon in interface units

    Backdrop() { order = -100; }
    void PaintSeen(Painter& painter, const Camera& camera) override;
};

// A grid of thin lines on the ground in perspective, centred on its object, to mark a battlefield.
class RuledField : public Renderer {
public:
    glm::vec2 size{30, 12};  // width and depth in metres
    int columns = 6;
    int rows = 3;

    RuledField() { order = -50; }
    void PaintSeen(Painter& painter, const Camera& camera) override;
};
