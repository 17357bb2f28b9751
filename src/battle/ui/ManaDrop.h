#pragma once
#include "platform/ui/Widget.h"

// One unit of mana as a drop that fills while it regenerates.
class ManaDrop : public Widget {
public:
    float fill = 1;
    bool frozen = false;

    void Draw(Painter& painter) override;
};
