/*
 * Presents what a beast gained when it moved from one stage config to another. Show looks up both
 * configs, fills the two icons and stage labels, turns the growth of each attribute into a before
 * and an after text, and hands these to Play with the skill of the new stage.
 */
#include "player/beasts/BeastEvolveWindow.h"

#include "app/texts/TextManger.h"
#include "config/ConfigManager.h"
#include "config/lords/BeastConfig.h"
#include "config/skills/SkillConfig.h"

void BeastEvolveWindow::Show(int preId, int curId) {
    const std::array stageConfigs{ConfigManager::beastConfig.GetConfigByID(preId),
                                  ConfigManager::beastConfig.GetConfigByID(curId)};
    // An unknown id on either side leaves the window as it was, since nothing has been shown or
    // changed yet.
    if (!stageConfigs[0] || !stageConfigs[1]) return;
    Show();
    for (size_t i = 0; i < stageConfigs.size(); ++i) {
        (i == 0 ? preIcon : curIcon)->stage = 2 * stageConfigs[i]->stage;
        oldAndNewStageLbs[i]->text = Format("{0}阶", stageConfigs[i]->stage);
    }
    std::vector<AttributeChange> values;
    for (const FighterAttrEnum type : Attributes) {
        const auto growthText = [&](const BeastConfig* config) {
            return Format("{0:0.##}", config->growAttrValueMap.Get(type));
        };
        values.push_back({std::string(TextManger::GetAttrDesc(type)) + "成长", growthText(stageConfigs[0]),
                          growthText(stageConfigs[1])});
    }
    Play(std::to_string(curId), std::move(values),
         ConfigManager::skillData.GetConfigByID(stageConfigs[1]->unlockSkill));
}

static const Template<BeastEvolveWindow> beastEvolveWindow("Prefabs/UI/BeastEvolveWindow", [](BeastEvolveWindow& window,
                                                                                              Layout& ui) {
    window.Build(ui, "进阶成功", 540, [&] {
        // Build has to run this for the old stage and then for the new one, as Show writes to
        // index 0 and 1.
        window.oldAndNewStageLbs.push_back(ui.Label(22, 100));
        window.oldAndNewStageLbs.back()->alignment = Label::Alignment::Middle;
    });
    window.BuildNewSkill(ui);
});
