#pragma once
#include <array>

#include "platform/ui/Sprite.h"

// A hero's six equipment slots as arcs around his picture, in the order of his own window and in the colour of his
// stage. A golden arc means that the slot can be filled now.
class EquipRing : public Widget {
public:
    enum class ArcState { Empty, Ready, Worn };
    std::array<ArcState, 6> arcStates{};

    void Draw(Painter& painter) override;
};

// A circular progress bar that fills clockwise from the top.
class ProgressRing : public Sprite {
public:
    void Draw(Painter& painter) override;
};
