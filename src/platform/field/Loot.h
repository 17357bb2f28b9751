#pragma once

#include "platform/field/Renderer.h"

// What lies on the ground to be picked up: a coin, a wrapped thing, a gem.
class Loot : public Renderer {
public:
    enum class Kind { Gold, Item, Diamond } kind = Kind::Gold;
    float size = 0.9f;  // across, in metres

    Loot() { order = -1; }  // whoever fights there stands before it
    void Paint(Painter& painter) override;
};
