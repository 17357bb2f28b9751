/*
 * Shows the league's daily score rewards as a row of cups and, beside them, the season's rewards
 * by rank. UpdateDisplay fills what depends on the player's state and runs again at each change
 * event; the list of rank rewards comes from the config alone, so Show fills it once per opening.
 * A tap on a cup goes through OnGetDailyAward to the manager, and the answer opens the reward
 * window or a tip. The templates at the end build the widgets and set the fields that the Show
 * methods use.
 */
#include "modes/league/QunXiongScoreRewardView.h"

#include <algorithm>
#include <utility>

#include "app/texts/TextManger.h"
#include "app/ui/AwardRoleItem.h"
#include "app/ui/RewardView.h"
#include "app/ui/TipPool.h"
#include "city/MainCityManager.h"
#include "config/ConfigManager.h"
#include "config/modes/QunXiongConfig.h"
#include "modes/league/LeagueRewards.h"
#include "modes/league/QunXiongManager.h"
#include "modes/league/scenery/BanquetHall.h"
#include "player/UserInfo.h"

// A cup that shows the progress to a daily reward. It shines while the reward can be claimed, and lies on the table
// once it was claimed.
class Cup : public Widget {
public:
    float fillLevel = 0;
    bool isEmptied = false;

    void Draw(Painter& painter) override {
        const bool isFull = fillLevel >= 1 && !isEmptied;
        const glm::vec2 basePoint(0, -size.y / 2);
        // Drawn before the cup, so the light lies behind it. With a height of 130 the base is at
        // -65 and the centre of the light at -65 + 75.4 = 10.4.
        if (isFull) Ink::DrawLight(painter, basePoint + glm::vec2(0, size.y * 0.58f), glm::vec2(size.y), Ink::Light);
        CupShape::Draw(painter, basePoint, size.y, isEmptied ? 0 : fillLevel, isEmptied);
    }
};

void QunXiongScoreItem::Show(const QunXiongScoreDailyReward& row, int previousThreshold) {
    const QunXiongManager& league = *UserInfo::QunXiongManager;
    titleLb->text = TextManger::ScoreTarget;
    CurTargetLb->text = std::to_string(row.RequireScore);
    AwardObjs->Show(AwardViewModel::TranslateNetItemInfo(row.DailyAwardList), &AwardObj::Show);
    // At least 1, so that equal thresholds don't lead to a division by zero.
    const float needed = static_cast<float>(std::max(1, row.RequireScore - previousThreshold));
    // A cup fills only between the previous threshold and its own. With thresholds 50 and 100, a
    // score of 70 gives (70 - 50) / 50 = 0.4; up to 50 the cup is empty, from 100 on it is full.
    cup->fillLevel = std::clamp(static_cast<float>(league.DailyScore - previousThreshold) / needed, 0.0f, 1.0f);
    const ClaimState state = GetClaimState(league.DailyScore, row.RequireScore, league.DailyScoreRewardMap);
    titleLb->color = CurTargetLb->color = ClaimStateColor(state);
    GetAwardObj->SetActive(state == ClaimState::Claimable);
    claimedObj->SetActive(state == ClaimState::Claimed);
    cup->isEmptied = state == ClaimState::Claimed;
    // Runs after AwardObjs->Show, which fills the rows. The other branch restores full opacity
    // when a reward that was claimed before is open again.
    for (int i = 0; i < AwardObjs->Count(); ++i)
        AwardObjs->Row(i)->icon->SetAlpha(state == ClaimState::Claimed ? 0.5f : 1);
}

void QunXiongScoreRewardView::Show() {
    FullScreenWindow::Show();
    Listen(CustomEventType::QunXiongNotifyChange, &QunXiongScoreRewardView::UpdateDisplay);
    // Finds the first row with an active claim button, so the rows must be filled by now. If the
    // first reward is claimed and the second claimable, the list scrolls to row 1.
    int firstClaimableRow = 0;
    while (firstClaimableRow < scoreItemList->Count() &&
           !scoreItemList->Row(firstClaimableRow)->GetAwardObj->ActiveSelf())
        ++firstClaimableRow;
    scoreItemList->ScrollTo(firstClaimableRow);
    std::vector<const QunXiongRankReward*> ranks;
    for (const auto& [id, row] : ConfigManager::QunXiongRankReward.AllConfigs())
        if (!row.RankAwardList.empty()) ranks.push_back(&row);
    std::ranges::stable_sort(ranks, {}, &QunXiongRankReward::low);
    rankAwardsList->Show(ranks, [](AwardRoleItem& item, const QunXiongRankReward* row) {
        item.Show(row->title, AwardViewModel::TranslateNetItemInfo(row->RankAwardList));
    });
}

void QunXiongScoreRewardView::UpdateDisplay() {
    const QunXiongManager& league = *UserInfo::QunXiongManager;
    CurRankLb->text = LeagueRankText(league.CurRank);
    DailyScoreLb->text = std::to_string(league.DailyScore);
    const auto* rank = ConfigManager::QunXiongRankReward.GetConfigByRank(league.CurRank);
    // Without a config row for the rank the list is empty; decltype gives both branches the same
    // type.
    CurRankAwards->Show(
        "", AwardViewModel::TranslateNetItemInfo(rank ? rank->RankAwardList : decltype(rank->RankAwardList){}));
    // Carries each row's threshold to the next one, which needs the rows in ascending order.
    // Thresholds 10, 30 and 60 give the previous values 0, 10 and 30.
    int previousThreshold = 0;
    scoreItemList->Show(ConfigManager::QunXiongScoreDailyReward.AllConfig(),
                        [&](QunXiongScoreItem& item, const auto& entry) {
                            const QunXiongScoreDailyReward& row = entry.second;
                            item.Show(row, std::exchange(previousThreshold, row.RequireScore));
                            // Captures row by reference, so the table's entry must outlive the
                            // handler.
                            const Handler<GameObject*> onClaim{this, [this, &row] { OnGetDailyAward(row); }};
                            OnClick(item.gameObject, onClaim);
                            OnClick(item.GetAwardObj, onClaim);
                        });
}

void QunXiongScoreRewardView::OnGetDailyAward(const QunXiongScoreDailyReward& row) {
    // The tip is chosen at the time of the answer, with the score of that moment: 40 points for a
    // reward of 50 means it isn't reached, 60 that it was claimed already. After a refusal by the
    // server the manager has loaded its state again by then.
    const auto onReply = [score = row.RequireScore](StandardStatus status, const AwardViewModel::List& rewards) {
        if (status == StandardStatus::Success)
            MainCityManager::Open<RewardView>(TextManger::DailyScoreAward, rewards);
        else
            SimpleTip::ShowTip(UserInfo::QunXiongManager->DailyScore < score ? TextManger::CantGetScoreReward
                                                                             : TextManger::HaveGotScoreReward);
    };
    UserInfo::QunXiongManager->GetDailyScoreReward(row.RequireScore, {this, onReply});
}

static const Template<AwardObj> scoreAward("Prefabs/UI/QunXiongScoreAward", [](AwardObj& award, Layout& ui) {
    ui.Size(116, 28);
    ui.Row({.width = 116, .gap = 8}, [&] {
        award.icon = ui.Sprite(28, 28);
        award.numLb = ui.Label(21, 80, Theme::TextOnDark);
    });
});

static const Template<QunXiongScoreItem> scoreItem("Prefabs/UI/QunXiongScoreItem", [](QunXiongScoreItem& item,
                                                                                      Layout& ui) {
    ui.Size(160, 390);
    ui.Column({.width = 160, .height = 390, .gap = 4, .crossAlign = Align::Middle}, [&] {
        item.cup = ui.Add<Cup>(150, 130);
        ui.Space(8);
        item.titleLb = ui.Label(18, 156, Theme::TextOnDark);
        item.CurTargetLb = ui.Label(40, 120, Theme::TextOnDark);
        item.titleLb->alignment = item.CurTargetLb->alignment = Label::Alignment::Middle;
        // The height holds three awards: 3 * 28 + 2 * 4 = 92.
        item.AwardObjs =
            Repeater<AwardObj>::Make(ui, "Prefabs/UI/QunXiongScoreAward", {.width = 116, .height = 92, .gap = 4});
        // Button and text share one place; Show makes at most one of them visible.
        ui.Stack(140, 54, [&] {
            item.GetAwardObj = ui.Button("领 取", 138, 50);
            item.claimedObj = ui.Text("已领取", 20, Theme::TextOnDark.Faded(0.6f))->gameObject;
        });
    });
});

static const Template<QunXiongScoreRewardView> scoreRewardView(
    "Prefabs/UI/QunXiongScoreRewardView", [](QunXiongScoreRewardView& view, Layout& ui) {
        constexpr float MoonX = -222;
        ui.FullScreen();
        auto* hall = ui.Add<BanquetHall>(Screen::Full, Screen::Full);
        hall->moonX = MoonX;
        hall->lanternCordTops = {{-500, 246}, {60, 246}};
        hall->table = {10, 626};
        ui.At(MoonX, 228, [&] { ui.Text("今日积分", 24, Color::Bytes(120, 82, 46)); });
        ui.At(MoonX, 158, [&] { view.DailyScoreLb = ui.CenteredLabel(78, 230, Color::Bytes(150, 34, 28)); });
        // The scroll view is larger than its rows, so that it doesn't clip the glow of a full cup at the left, above,
        // and behind the hanging scroll.
        constexpr float Left = 12, Right = 50, Width = Left + 5 * 162 + Right, Height = 390 + 60;
        // Width is 12 + 5 * 162 + 50 = 872, room for five cups of 160 with a gap of 2 each. Half
        // the difference to the screen's minimum width puts the left edge of the view at the edge
        // of the smallest screen.
        ui.At((Width - Screen::MinSize.x) / 2, -118, [&] {
            ui.Scroll({.width = Width, .height = Height}, [&] {
                  ui.Row({.height = Height, .gap = 0, .crossAlign = Align::End}, [&] {
                      ui.Space(Left);
                      view.scoreItemList =
                          Repeater<QunXiongScoreItem>::Make(ui, "Prefabs/UI/QunXiongScoreItem", {.gap = 2});
                      ui.Space(Right);
                  });
              })->isHorizontal = true;
        });
        ui.At(406, -40, [&] {
            ui.Stack(420, 586, [&] {
                ui.Add<HangingScroll>(420, 586);
                ui.At(0, 228, [&] {
                    ui.Field({.width = 402, .height = 104, .gap = 2, .padding = 6}, [&] {
                        ui.Row({.gap = 10}, [&] {
                            ui.Text("赛季排名", 18, Theme::SecondaryText);
                            view.CurRankLb = ui.Label(28, 120, Ink::Red);
                            ui.Text("月底发奖", 18, Theme::SecondaryText);
                        });
                        // Uses the same row template as the list below, but outside of it, so it
                        // stays visible while the list scrolls.
                        view.CurRankAwards = ui.Use<AwardRoleItem>(LeagueRankRow);
                    });
                });
                ui.At(0, -58, [&] {
                    ui.Scroll({.width = 398, .height = 444},
                              [&] { view.rankAwardsList = ui.List<AwardRoleItem>(LeagueRankRow, 1, {.gap = 5}); });
                });
            });
        });
    });
