#pragma once
#include "player/items/FormularWindow.h"

// The recipe for the next stage of a piece of the lord's equipment. The piece itself is one of the materials, but it is
// worn, so it isn't counted.
class LordUpStageWindow : public FormularWindow {
public:
    struct StageUp {
        int status = 0;
        int typeID = 0;  // type id of the current stage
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
