/*
 * Shows the reward for the player's current arena rank above a scrolling list of rewards for a
 * fixed set of ranks.
 */
#include "modes/arena/RoleWindow.h"

#include "app/texts/TextManger.h"
#include "app/ui/AwardObj.h"
#include "app/ui/AwardRoleItem.h"
#include "config/ConfigManager.h"
#include "config/modes/ArenaAwardConfig.h"
#include "modes/arena/ArenaInfo.h"
#include "player/UserInfo.h"

// The ranks that get a row in the list: each one up to 11, then further and further apart up to
// 5001.
static constexpr int ranks[] = {1,  2,   3,   4,   5,   6,   7,    8,    9,    10,   11,  21,
                                51, 101, 201, 301, 501, 751, 1001, 2001, 3001, 4001, 5001};

void RoleWindow::UpdateDisplay() {
    const ArenaAwardConfig* award = ConfigManager::arenaAwardConfig.GetConfigByRank(UserInfo::arenaInfo->curRank);
    // Without a reward for the current rank an empty list is passed instead of skipping the call,
    // so that the slots don't keep what an earlier update put there.
    AwardObj::ShowAwardList(awardList, award ? award->awardList : AwardViewModel::List{});
    grid->Show(ranks, &AwardRoleItem::SetData);
}

static const Template<RoleWindow> roleWindow("Prefabs/UI/RoleWindow", [](RoleWindow& window, Layout& ui) {
    ui.Window(window, TextManger::AwardRole, 690, 640);
    window.desc1 = ui.Text(TextManger::AwardRoleDesc, 20, Theme::SecondaryText);
    ui.Row({.width = 616, .gap = 18, .padding = 8}, [&] {  // in line with the rows of the list below
        window.desc2 = ui.Label(22, 180);
        window.desc2->text = TextManger::CurAward;
        window.awardList = ui.Repeat(3, [&](int) { return ui.Use<AwardObj>("Prefabs/UI/AwardObj"); });
    });
    ui.Scroll([&] { window.grid = ui.List<AwardRoleItem>("Prefabs/UI/AwardRoleItem"); });
});
