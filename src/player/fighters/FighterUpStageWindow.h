#pragma once
#include "player/FighterInfo.h"
#include "player/GrowthWindow.h"

// What a stage-up brought: the new stage, the attributes and, at some stages, a skill.
class FighterUpStageWindow : public GrowthWindow {
public:
    std::vector<Sprite*> stageIcons;  // below the old piece and below the new one

    using GrowthWindow::Show;
    void Show(const FighterStageUp& stageUp);
};
