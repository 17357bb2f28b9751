/*
 * Shows a range of arena ranks beside the rewards for it. SetData looks up the config for a rank,
 * has GetRankDesc word the range and passes both to Show, which fills the slots made by the
 * template below.
 */
#include "app/ui/AwardRoleItem.h"

#include "app/texts/TextManger.h"
#include "config/ConfigManager.h"
#include "config/modes/ArenaAwardConfig.h"
#include "platform/base/Format.h"

void AwardRoleItem::Show(const std::string& title, const AwardViewModel::List& awardList) {
    // An empty title keeps the text that the label already has.
    if (!title.empty()) rank->text = title;
    AwardObj::ShowAwardList(awardItemList, awardList);
}

void AwardRoleItem::SetData(int idx) {
    const ArenaAwardConfig* config = ConfigManager::arenaAwardConfig.GetConfigByRank(idx);
    // A rank without a config leaves the entry as it was.
    if (config) Show(GetRankDesc(*config), config->awardList);
}

std::string AwardRoleItem::GetRankDesc(const ArenaAwardConfig& config) {
    if (config.highRank == config.lowRank) return TextManger::ranks[config.highRank];
    // A high rank of 4 with a low rank of 10 falls through to the text with both bounds; 501 with
    // 0 stops here and names just 501.
    if (config.highRank > config.lowRank) return Format(TextManger::fruture, config.highRank);
    return Format(TextManger::between, config.highRank, config.lowRank);
}

static const Template<AwardRoleItem> awardRoleItem("Prefabs/UI/AwardRoleItem", [](AwardRoleItem& item, Layout& ui) {
    ui.Card(620, 112);
    ui.Row({.gap = 18, .padding = 8, .fill = true}, [&] {
        item.rank = ui.Label(22, 180);
        item.awardItemList = ui.Repeat(3, [&](int) { return ui.Use<AwardObj>("Prefabs/UI/AwardObj"); });
    });
});
