/*
 * Requests the arena's rank list and shows it in two forms: the first three entries on posts, the
 * rest on bamboo slips in a list that scrolls sideways. Show() of the window only sends the
 * request, and the window opens when OnRankListLoaded has the answer, so it never appears without
 * its data. Both forms use RankItem, which keeps a copy of its player's record and hands it to the
 * window on a click. The window then requests that player's lineup and opens it in playerDetail.
 * The templates at the end build the widgets and fill in the pointers that the methods use.
 */
#include "modes/arena/RankWindow.h"

#include "app/texts/TextManger.h"
#include "app/ui/RankSlip.h"
#include "modes/arena/EnemyZhenRongWindow.h"
#include "modes/arena/scenery/DrillGround.h"
#include "net/Net.h"
#include "net/records/NetZhenRongInfo.h"
#include "platform/base/StableSort.h"
#include "platform/ui/Bamboo.h"
#include "player/UserInfo.h"

void RankItem::OnCreate() {
    // Reads itemOnClick and itemInfo at the time of the click, so this one registration also
    // serves an item that Show() fills again with another player.
    OnClick(gameObject, {this, [this] { itemOnClick(itemInfo); }});
}

void RankItem::Show(const NetArenaPlayerInfo& info) {
    itemInfo = info;
    // The icon tells the two forms apart. BuildTopRankItem sets icon but neither rankLb nor
    // bambooSlip, so those two may only be used in the other branch.
    if (icon) {
        icon->name = info.icon;
        icon->discMaterial = info.playerId == UserInfo::RoleId ? Ink::DiscMaterial::Ivory : Ink::DiscMaterial::Lacquer;
    } else {
        rankLb->text = std::to_string(info.rank);
        bambooSlip->seed = info.rank;
    }
    nameLb->text = info.nickName;
    lvLb->text = TextManger::Lv + std::to_string(info.lordLv);
    // Only the posts need the caption in the label itself. On the slips, RankSlip receives the
    // same text separately in the template below.
    powerLb->text = (icon ? TextManger::PowerNum : "") + std::to_string(info.power);
    gameObject->SetActive(true);
}

void RankWindow::RequestData() {
    Net::Send(ActionType::ArenaRankList, UntilHidden(&RankWindow::OnRankListLoaded),
              ActionParam().Short("startRank", startRank).Short("endRank", endRank));
}

void RankWindow::Hide() {
    // Closes the lineup of a chosen player as well, so that it doesn't outlast the list it was
    // opened from.
    playerDetail->Hide();
    FullScreenWindow::Hide();
}

void RankWindow::OnRankListLoaded(ActionResult* result) {
    auto rankList = result->List<NetArenaPlayerInfo>("playerList");
    // The split below goes by position and not by rank, so the list must be in order first.
    // Players with equal ranks keep the order in which they arrived.
    StableSort(rankList, [](const auto& a, const auto& b) { return a.rank < b.rank; });
    // The base class's Show() is called on purpose: this class's own one would send the request
    // again.
    FullScreenWindow::Show();
    // The first entry that goes on a slip. With 20 players, 3 go on posts and 17 on slips; with
    // only 2, the minimum keeps the iterator at the end of the list and the table gets no rows.
    const auto others = rankList.begin() + std::min(std::ssize(rankList), std::ptrdiff_t{TopRankCount});
    const auto show = [this](RankItem& item, const NetArenaPlayerInfo& info) {
        item.itemOnClick = [this](const NetArenaPlayerInfo& chosen) { ClickOnRankItem(chosen); };
        item.Show(info);
    };
    ShowRows(topRankItems, std::vector(rankList.begin(), others), show);
    itemTable->Show(std::vector(others, rankList.end()), show);
}

void RankWindow::ClickOnRankItem(const NetArenaPlayerInfo& info) {
    Net::Send(ActionType::ArenaTargetZhenRong, UntilHidden(&RankWindow::OnPlayerLineupLoaded),
              ActionParam().Int("targetId", info.playerId));
}

void RankWindow::OnPlayerLineupLoaded(ActionResult* result) {
    playerDetail->Show(result->Record<NetPlayerZhenInfo>("playerZhenRong"));
}

// --- Widget templates of this window

static RankItem* BuildTopRankItem(Layout& ui, float x, float top, const char* medal, Color band) {
    RankItem* item = nullptr;
    // Makes the names end at the same height on all three posts: the text starts at top - 104 and
    // ends at top - 104 - (top + 132) = -236, just above the tags.
    const float nameHeight = top + 132;
    ui.At(x, 0, [&] {
        ui.Stack(154, 660, [&] {
            item = ui.Here()->Add<RankItem>();
            item->gameObject->name = "FirstRankItem";
            // The post is longer the higher it stands, so that its lower end is at top - length =
            // -318 for each rank. For top = 96 the length is 414, for top = -24 it is 294.
            const float length = 318 + top;
            ui.At(0, top - length / 2, [&] {
                auto* post = ui.Add<WoodenPost>(124, length);
                post->band = band;
                post->seed = static_cast<int>(x) + 900;
            });
            ui.At(0, top + 54, [&] { item->icon = ui.Piece(136); });
            ui.At(0, top - 72, [&] {
                auto* medalSeal = ui.Piece(50);
                medalSeal->text = medal;
                medalSeal->isFlat = false;
                medalSeal->color = band;
            });
            ui.At(0, top - 104 - nameHeight / 2,
                  [&] { item->nameLb = ui.VerticalText(28, nameHeight, Theme::TextOnDark); });
            const auto addTag = [&](float y, const Layout::Build& build) {
                ui.At(0, y, [&] {
                    ui.Background(Skin::Note, {.width = 152, .height = 28, .padding = 3, .crossAlign = Align::Middle},
                                  build);
                });
            };
            addTag(-256, [&] { item->lvLb = ui.CenteredLabel(18, 146); });
            addTag(-288, [&] { item->powerLb = ui.CenteredLabel(18, 146); });
        });
    });
    return item;
}

static const Template<RankItem> rankItem("Prefabs/UI/RankItem", [](RankItem& item, Layout& ui) {
    RankSlip{item.bambooSlip, item.rankLb, item.nameLb, item.lvLb, TextManger::PowerNum, item.powerLb}.Build(ui);
});

static const Template<RankWindow> rankWindow("Prefabs/UI/RankWindow", [](RankWindow& window, Layout& ui) {
    ui.FullScreen(window, [&] {
        auto* ground = ui.Add<DrillGround>(Screen::Full, Screen::Full);
        ground->sunPosition = {352, 150};
        ground->sunRadius = 150;
        ground->rise = 120;
        ground->seed = 3;
        // The order here is that of the ranks, since the sorted players are assigned by index. On
        // the screen the first is in the middle, the second to its right and the third to its
        // left.
        window.topRankItems = {BuildTopRankItem(ui, 352, 96, "冠", Color::Bytes(214, 160, 60)),
                               BuildTopRankItem(ui, 512, 26, "亚", Color::Bytes(150, 154, 160)),
                               BuildTopRankItem(ui, 192, -24, "季", Color::Bytes(168, 104, 58))};
        ui.Area({-Screen::Edge, -304}, {30, 236}, [&] {
            auto* slipScroll = ui.Scroll([&] {
                window.itemTable = ui.List<RankItem>("Prefabs/UI/RankItem", 0, {.gap = 5});
                window.itemTable->cutsLastVisibleRow = true;
            });
            // The slips begin at the right end, next to the posts, and go on to the left.
            slipScroll->isHorizontal = slipScroll->startsAtRight = true;
        });
        ui.At(-556, 302, [&] { ui.Text("排行", 54); });
        ui.CornerButtons(window.closeBtn);
        window.playerDetail = ui.Use<EnemyZhenRongWindow>("Prefabs/UI/EnemyZhenRongWindow");
    });
});
