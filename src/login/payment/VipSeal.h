#pragma once

#include "platform/ui/Widget.h"

// The seal of office that goes with a VIP level, or the mould that it will be cast in.
class VipSeal : public Widget {
public:
    int level = 1;
    bool isCast = true;
    bool isLit = false;
    bool isAside = false;  // dull beside the one that is spoken of

    std::optional<bool> IsDarkAt(glm::vec2) const override { return !isCast; }
    void Draw(Painter& painter) override;
};
