#pragma once

#include "platform/ui/Widget.h"

// The seal of a VIP level, or its empty mould if the level isn't reached yet.
class VipSeal : public Widget {
public:
    int level = 1;
    bool isReached = true;
    bool isHighlighted = false;
    bool isDimmed = false;  // drawn dimmed, beside the current seal

    std::optional<bool> IsDarkAt(glm::vec2) const override { return !isReached; }
    void Draw(Painter& painter) override;
};
