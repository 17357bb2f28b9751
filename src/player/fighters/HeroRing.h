#pragma once
#include <array>

#include "platform/ui/Sprite.h"

// What a hero wears, as six arcs around his piece: in the places that his own page gives them, in the colour of his
// stage. A golden one can be put on now.
class EquipRing : public Widget {
public:
    enum class Arc { Empty, Ready, Worn };
    std::array<Arc, 6> arcs{};

    void Draw(Painter& painter) override;
};

// A ring that its fill closes, clockwise from the top.
class FillRing : public Sprite {
public:
    void Draw(Painter& painter) override;
};
