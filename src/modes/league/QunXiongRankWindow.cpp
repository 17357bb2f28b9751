/*
 * Shows the league's rank list as bamboo slips, with the player's own slip beside it. Show gets
 * the loaded list, takes the player's rank from it and fills his slip from the manager's state,
 * then sorts the list and passes it to the rows. The list and the own slip use the same template
 * and the same Show, so a change to QunXiongRankItem affects both.
 */
#include "modes/league/QunXiongRankWindow.h"

#include <algorithm>

#include "app/texts/TextManger.h"
#include "app/ui/RankSlip.h"
#include "config/ConfigManager.h"
#include "config/modes/QunXiongConfig.h"
#include "modes/league/LeagueRewards.h"
#include "modes/league/QunXiongManager.h"
#include "modes/league/scenery/BanquetHall.h"
#include "platform/ui/Bamboo.h"
#include "player/UserInfo.h"

void QunXiongRankItem::Show(const QunXiongRankInfo& info) {
    constexpr const char* TopRankNames[] = {"冠", "亚", "季"};
    bambooSlip->seed = info.CurRank + 1;
    // Ranks 1 to 3 have names, so rank 2 takes index 1, 亚. Any other rank, 0 included, goes to
    // LeagueRankText and can't leave the array.
    rankLb->text =
        info.CurRank >= 1 && info.CurRank <= 3 ? TopRankNames[info.CurRank - 1] : LeagueRankText(info.CurRank);
    nameLb->text = info.NickName;
    const auto* stage = ConfigManager::QunXiongStageConfig.GetConfigByID(info.QunXiongStage);
    if (stage) leagueStageLb->text = stage->Name;
    scoreLb->text = std::to_string(info.CurScore);
}

void QunXiongRankWindow::Show(std::vector<QunXiongRankInfo> list) {
    FullScreenWindow::Show();
    const QunXiongManager& league = *UserInfo::QunXiongManager;
    // Only the player's rank is taken from the list, since its scores may be old.
    const auto own = std::ranges::find(list, UserInfo::RoleId, &QunXiongRankInfo::UserId);
    // A player beyond the end of the requested list isn't in it; his rank then comes from the last
    // loaded state.
    MyRankItem->Show({.NickName = UserInfo::nickname,
                      .QunXiongStage = league.CurStage,
                      .CurScore = league.CurScore,
                      .CurRank = own == list.end() ? league.CurRank : own->CurRank});
    // Sorted after own was used: sorting moves the entries, and own could then refer to another
    // one. Equal ranks keep their order.
    std::ranges::stable_sort(list, {}, &QunXiongRankInfo::CurRank);
    rankList->Show(list, &QunXiongRankItem::Show);
    rankList->ScrollTo(0);
}

static const Template<QunXiongRankItem> rankItem("Prefabs/UI/QunXiongRankItem", [](QunXiongRankItem& item, Layout& ui) {
    RankSlip{item.bambooSlip, item.rankLb, item.nameLb, item.leagueStageLb, TextManger::Score, item.scoreLb}.Build(ui);
});

static const Template<QunXiongRankWindow> qunXiongRankWindow(
    "Prefabs/UI/QunXiongRankWindow", [](QunXiongRankWindow& window, Layout& ui) {
        ui.FullScreen(window, [&] {
            auto* hall = ui.Add<BanquetHall>(Screen::Full, Screen::Full);
            hall->lanternCordTops = {{500, 252}};
            hall->darkness = 0.25f;
            ui.At(-556, 314, [&] { ui.Text("排行", 54, Theme::TextOnDark); });
            ui.At(470, -40, [&] { window.MyRankItem = ui.Use<QunXiongRankItem>("Prefabs/UI/QunXiongRankItem"); });
            ui.At(470, -330, [&] { ui.Text("我的名次", 20, Theme::TextOnDark); });
            ui.Area({-Screen::Edge, -310}, {390, 230}, [&] {
                auto* slipScroll = ui.Scroll([&] {
                    window.rankList = ui.List<QunXiongRankItem>("Prefabs/UI/QunXiongRankItem", 0, {.gap = 5});
                    window.rankList->cutsLastVisibleRow = true;
                });
                // Slips are read from right to left, so the list begins at the right end.
                slipScroll->isHorizontal = slipScroll->startsAtRight = true;
            });
            ui.CornerButtons(window.closeBtn);
        });
    });
