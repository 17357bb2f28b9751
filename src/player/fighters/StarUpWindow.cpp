/*
 * Fills the window that compares a hero's growth per level before and after a new star. Show sets
 * the stars and pictures, works out each attribute's growth for both star counts and hands the
 * rows to Play.
 */
#include "player/fighters/StarUpWindow.h"

#include "app/texts/TextManger.h"
#include "config/ConfigManager.h"
#include "config/fighters/FighterConfig.h"
#include "config/fighters/FighterGrowth.h"
#include "player/FighterInfo.h"

void StarUpWindow::Show(int preStar, int curStar, const FighterInfo& info) {
    Show();
    preIcon->stage = curIcon->stage = static_cast<int>(info.stage);
    oldAndNewStarObjs[0]->ShowCurStar(preStar);
    oldAndNewStarObjs[1]->ShowCurStar(curStar);
    // Growth per level with this number of stars.
    const auto growthText = [&](FighterAttrEnum attr, int star) {
        // The hero's base value is multiplied by the star's rate; a star count without a config
        // leaves it unchanged. A base of 2 and a rate of 1.5 give "3".
        const FighterStarConfig* config = ConfigManager::starData.GetConfigByID(star);
        return Format("{0:0.##}", info.configInfo->growAttrValueMap.Get(attr) * (config ? config->growRate : 1));
    };
    std::vector<AttributeChange> values;
    for (const FighterAttrEnum attr : Attributes) {
        const std::string title = std::string(TextManger::GetAttrDesc(attr)) + "成长";
        values.push_back({title, growthText(attr, preStar), growthText(attr, curStar)});
    }
    Play(info.configInfo->iconName, std::move(values));
}

static const Template<StarUpWindow> starUpWindow("Prefabs/UI/StarUpWindow", [](StarUpWindow& window, Layout& ui) {
    window.Build(ui, "升星成功", 540, [&] {
        // Show uses index 0 for the old stars and 1 for the new, so this must run twice.
        window.oldAndNewStarObjs.push_back(ui.Stars<StarObj>(5, 26));
        window.oldAndNewStarObjs.back()->sortTable->align = Align::Middle;
    });
});
