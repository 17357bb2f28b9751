#pragma once

#include "platform/ui/Widget.h"

// A wooden chest with a reward. Its lid is open once the reward was claimed.
class RewardChest : public Widget {
public:
    bool isOpen = false;

    void Draw(Painter& painter) override;
};
