#pragma once
#include "player/items/FormularWindow.h"

// The recipe for the next stage of the lord's equipment. The equipment itself is one of the materials; since it is
// always worn, its count isn't checked.
class LordUpStageWindow : public FormularWindow {
public:
    struct StageUp {
        int status = 0;
        int typeID = 0;  // type id of the equipment after the upgrade
        int lv = 0;
        std::vector<std::pair<int, int>> items;  // type ids and new counts of the used materials
        int lordStage = 0;                       // new stage of the lord, if it has changed
        std::vector<int> newActiSkillList, newPassiveSkillList;
    };
    // Handles the reply to an upgrade of the lord's equipment, which no server supports yet.
    void OnUpStage(const StageUp& stageUp);

protected:
    bool CheckCanCompound() const override;
    void OnCompoundBtn() override;
    void UpdateDisplay() override;
};
