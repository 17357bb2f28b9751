#pragma once
#include "player/GrowthWindow.h"

// What a beast's new stage brought: how much more each level counts, and a skill.
class BeastEvolveWindow : public GrowthWindow {
public:
    std::vector<Label*> stageLbs;  // before and after

    using GrowthWindow::Show;
    void Show(int preId, int curId);
};
