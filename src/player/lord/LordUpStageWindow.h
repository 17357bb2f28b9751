#pragma once
#include "player/items/FormularWindow.h"

// What the next stage of a piece of the lord's equipment is made of. The piece itself is one of the materials: he wears
// it, so it isn't counted.
class LordUpStageWindow : public FormularWindow {
public:
    struct StageUp {
        int status = 0;
        int typeID = 0;  // of the piece as it is now
        int lv = 0;
        std::vector<std::pair<int, int>> items;  // what is left of the materials
        int lordStage = 0;                       // if the lord has reached another one with it
        std::vector<int> newActiSkillList, newPassiveSkillList;
    };
    // What a server would answer, once there is one that keeps equipment.
    void OnUpStage(const StageUp& stageUp);

protected:
    bool CheckCanCompound() const override;
    void OnCompoundBtn() override;
    void UpdateDisplay() override;
};
