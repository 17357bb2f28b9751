#pragma once

#include "platform/field/Renderer.h"

// What lies behind a scene: ink mountains in layers on paper, with mist between them. They drift a little when the
// camera moves sideways, the near ones more.
class Backdrop : public Renderer {
public:
    int seed = 1;  // another range of mountains
    Color hills = Color::Bytes(112, 132, 114);
    Color ground = Color::Bytes(203, 184, 146);  // at the lower edge
    float horizon = -30;                         // where the ground begins, in interface units

    Backdrop() { order = -100; }
    void PaintSeen(Painter& painter, const Camera& camera) override;
};

// Thin lines on the ground in perspective, around the place of its object: where a battle is fought.
class RuledField : public Renderer {
public:
    glm::vec2 size{30, 12};  // to the sides and into the depth, in metres
    int columns = 6;
    int rows = 3;

    RuledField() { order = -50; }
    void PaintSeen(Painter& painter, const Camera& camera) override;
};
