#pragma once
#include "player/GrowthWindow.h"

// Shows a beast's new stage: higher growth per level, and a new skill.
class BeastEvolveWindow : public GrowthWindow {
public:
    std::vector<Label*> oldAndNewStageLbs;  // the beast's old and new stage

    using GrowthWindow::Show;
    void Show(int preId, int curId);
};
