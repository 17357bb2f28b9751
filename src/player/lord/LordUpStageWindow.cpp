/*
 * Adapts the general recipe window to the stages of the lord's equipment. The type of the shown
 * item decides how it behaves: equipment gets the upgrade text on its button and a message on a
 * click, while other items are crafted by the base class. OnUpStage writes the result of an
 * upgrade to UserInfo first and then lets the surrounding LordEquipDetailWindow show it.
 */
#include "player/lord/LordUpStageWindow.h"

#include <algorithm>

#include "app/texts/TextManger.h"
#include "app/ui/TipPool.h"
#include "config/items/CompoundFomularConfig.h"
#include "config/items/ItemConfig.h"
#include "player/LordInfo.h"
#include "player/UserInfo.h"
#include "player/items/CompoundWindow.h"
#include "player/lord/LordEquipDetailWindow.h"

bool LordUpStageWindow::CheckCanCompound() const {
    // Without a recipe nothing can be made. A recipe with an empty list of materials passes, since
    // all_of is true for an empty range.
    return formular && std::ranges::all_of(formular->matInfoList, [](const CompoundMatInfo& mat) {
               return mat.matType == CompoundMatType::LordEquip || UserInfo::EnoughItemNum(mat.matID, mat.matCount);
           });
}

void LordUpStageWindow::UpdateDisplay() {
    // The base class runs first, so that the text set below is the one that stays on the button.
    FormularWindow::UpdateDisplay();
    compoundBtn->Get<Button>()->SetText(m_config->type == ItemType::LordEquip ? TextManger::Upstage
                                                                              : TextManger::Compound);
}

// Crafts a material. The lord's equipment itself can't be upgraded yet, since the server doesn't support it.
void LordUpStageWindow::OnCompoundBtn() {
    if (m_config->type == ItemType::LordEquip) {
        SimpleTip::ShowTip("暂未开放");
    } else {
        FormularWindow::OnCompoundBtn();
    }
}

void LordUpStageWindow::OnUpStage(const StageUp& stageUp) {
    // A failed upgrade returns before anything is changed, so the bag, the lord and the equipment
    // keep their old state.
    if (stageUp.status != 0) {
        SimpleTip::ShowTip(TextManger::LordEquipUpStageFail);
        return;
    }
    for (const auto& [typeId, count] : stageUp.items) UserInfo::UpdateBagInfo(typeId, count);
    if (stageUp.lordStage > 0) {
        UserInfo::lordInfo->UpdateStage(stageUp.lordStage);
        // The flag tells active skills, true, from passive ones, false.
        UserInfo::lordInfo->GetNewSkill(stageUp.newActiSkillList, true);
        UserInfo::lordInfo->GetNewSkill(stageUp.newPassiveSkillList, false);
        SimpleTip::ShowTip("恭喜!主公实力提升至:" + std::string(TextManger::GetLordStageName(stageUp.lordStage)));
    }
    // This window must sit inside a LordEquipDetailWindow, since the result of the search is used
    // unchecked. The call comes last, so the redraw already sees the new bag and lord.
    gameObject->FindInAncestors<LordEquipDetailWindow>()->ShowUpStageCurEquip(stageUp.typeID, stageUp.lv);
}

static const Template<CompoundWindow> compoundWindow("Prefabs/UI/LordUpStageWindow",
                                                     [](CompoundWindow& window, Layout& ui) {
                                                         window.Build(ui, &FormularWindow::Build<LordUpStageWindow>);
                                                     });
