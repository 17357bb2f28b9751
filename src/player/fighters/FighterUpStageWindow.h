#pragma once
#include "player/FighterInfo.h"
#include "player/fighters/GrowthWindow.h"

// What a stage-up brought: the new stage, the attributes and, at some stages, a skill.
class FighterUpStageWindow : public GrowthWindow {
public:
    std::vector<Sprite*> stageIcons;  // below the old piece and below the new one
    GameObject* skillObj = nullptr;
    Sprite* skillIcon = nullptr;
    Label* skillName = nullptr;
    Label* skillDesc = nullptr;

    using GrowthWindow::Show;
    void Show(const FighterStageUp& stageUp);

private:
    void OnIconShowEnd() override { skillObj->SetActive(m_anyNewSkill); }
    bool m_anyNewSkill = false;
};
