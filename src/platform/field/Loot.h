#pragma once

#include "platform/field/Renderer.h"

// Loot on the ground: a coin, a parcel or a gem.
class Loot : public Renderer {
public:
    enum class Kind { Gold, Item, Diamond } kind = Kind::Gold;
    float size = 0.9f;  // width in metres

    Loot() { drawOrder = -1; }  // drawn behind fighters
    void Paint(Painter& painter) override;
};
