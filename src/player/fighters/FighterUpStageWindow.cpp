/*
 * Fills the window shown after a stage-up. Show opens it, sets the old and new stage on the
 * pictures and stage icons, and hands the attribute values and a possible new skill to Play.
 */
#include "player/fighters/FighterUpStageWindow.h"

#include "app/texts/IconData.h"
#include "app/texts/TextManger.h"

void FighterUpStageWindow::Show(const FighterStageUp& stageUp) {
    Show();
    const std::array stageInfos{&stageUp.preInfo, &stageUp.curInfo};
    // Index 0 is the old stage, 1 the new one. The template's callback must have pushed two
    // sprites in this order.
    for (size_t i = 0; i < stageInfos.size(); ++i) {
        const int stage = static_cast<int>(stageInfos[i]->stage);
        (i == 0 ? preIcon : curIcon)->stage = stage;
        oldAndNewStageIcons[i]->name = IconData::GetStageIcon(stage);
    }
    std::vector<AttributeChange> values;
    for (const FighterAttrEnum attr : Attributes) {
        const auto valueText = [&](const FighterStageInfo& info) {
            // The cast drops the fraction: 12.9 is shown as 12.
            return std::to_string(static_cast<int>(info.attrMap.Get(attr)));
        };
        values.push_back({TextManger::GetAttrDesc(attr), valueText(stageUp.preInfo), valueText(stageUp.curInfo)});
    }
    Play(stageUp.curInfo.iconName, std::move(values), stageUp.newSkill ? stageUp.newSkill->config : nullptr);
}

static const Template<FighterUpStageWindow> fighterUpStageWindow(
    "Prefabs/UI/FighterUpStageWindow", [](FighterUpStageWindow& window, Layout& ui) {
        window.Build(ui, "进阶成功", 540, [&] { window.oldAndNewStageIcons.push_back(ui.Sprite(96, 40)); });
        window.BuildNewSkill(ui);
    });
