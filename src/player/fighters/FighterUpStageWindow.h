#pragma once
#include "player/FighterInfo.h"
#include "player/GrowthWindow.h"

// Shows the result of a stage-up: the new stage, the attributes, and a new skill if there is one.
class FighterUpStageWindow : public GrowthWindow {
public:
    std::vector<Sprite*> oldAndNewStageIcons;  // stage icons below the hero's old and new picture

    using GrowthWindow::Show;
    void Show(const FighterStageUp& stageUp);
};
