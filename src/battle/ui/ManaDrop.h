#pragma once
#include "platform/ui/Widget.h"

// A unit of mana, as far as it has charged.
class ManaDrop : public Widget {
public:
    float fill = 1;
    bool frozen = false;

    void Draw(Painter& painter) override;
};
