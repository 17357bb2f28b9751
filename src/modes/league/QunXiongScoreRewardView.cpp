#include "modes/league/QunXiongScoreRewardView.h"

#include <algorithm>

#include "app/texts/TextManger.h"
#include "app/ui/AwardRoleItem.h"
#include "app/ui/RewardView.h"
#include "app/ui/TipPool.h"
#include "city/MainCityManager.h"
#include "config/ConfigManager.h"
#include "config/modes/QunXiongConfig.h"
#include "modes/league/BanquetHall.h"
#include "modes/league/LeagueRewards.h"
#include "modes/league/QunXiongManager.h"
#include "player/UserInfo.h"

// Takes on colour as it fills, shines when it is full, and lies on the table once it was emptied.
class Cup : public Widget {
public:
    float filled = 0;
    bool isEmptied = false;

    void Draw(Painter& painter) override {
        const bool isFull = filled >= 1 && !isEmptied;
        const glm::vec2 foot(0, -size.y / 2);
        if (isFull) Ink::DrawLight(painter, foot + glm::vec2(0, size.y * 0.58f), glm::vec2(size.y), Ink::Light);
        CupShape::Draw(painter, foot, size.y, isEmptied ? 0 : filled, isEmptied);
    }
};

void QunXiongScoreItem::Init(const QunXiongScoreDailyReward& row, Handler<const QunXiongScoreDailyReward&> onTake) {
    config = &row;
    onClick = std::move(onTake);
    titleLb->text = TextManger::ScoreTarget;
    CurTargetLb->text = std::to_string(row.RequireScore);
    AwardObj::ShowAwardList(AwardObjs, AwardViewModel::TranslateNetItemInfo(row.DailyAwardList));
    const Handler<GameObject*> take{this, [this](GameObject*) { onClick(*config); }};
    OnClick(gameObject, take);
    OnClick(GetAwardObj, take);
}

int QunXiongScoreItem::RequireScore() const {
    return config ? config->RequireScore : 0;
}

void QunXiongScoreItem::Show(int curScore, const OrderedMap<int, bool>& taken) {
    if (!config) return;
    const ClaimState state = ClaimOf(curScore, config->RequireScore, taken);
    titleLb->color = CurTargetLb->color = ColorOf(state);
    GetAwardObj->SetActive(state == ClaimState::Waiting);
    takenObj->SetActive(state == ClaimState::Taken);
    cup->isEmptied = state == ClaimState::Taken;
    for (AwardObj* award : AwardObjs) award->icon->SetAlpha(state == ClaimState::Taken ? 0.5f : 1);
}

void QunXiongScoreRewardView::Init() {
    auto item = scoreItemList.begin();
    for (const auto& [score, row] : ConfigManager::QunXiongScoreDailyReward.AllConfig()) {
        if (item == scoreItemList.end()) break;
        (*item++)->Init(row, {this, &QunXiongScoreRewardView::OnGetDailyAward});
    }
    while (item != scoreItemList.end()) (*item++)->gameObject->SetActive(false);
    FullScreenWindow::Init();
}

void QunXiongScoreRewardView::Show() {
    FullScreenWindow::Show();
    Listen(CustomEventType::QunXiongNotifyChange, &QunXiongScoreRewardView::OnNotifyChange);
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
    CurRankLb->text = std::to_string(league.CurRank);
    DailyScoreLb->text = std::to_string(league.DailyScore);
    const auto* rank = ConfigManager::QunXiongRankReward.GetConfigByRank(league.CurRank);
    CurRankAwards->Show(
        "", AwardViewModel::TranslateNetItemInfo(rank ? rank->RankAwardList : decltype(rank->RankAwardList){}));
    int before = 0;  // each cup begins to fill when the one before it is full
    for (QunXiongScoreItem* item : scoreItemList) {
        const int needed = item->RequireScore();
        item->cup->filled = std::clamp(
            static_cast<float>(league.DailyScore - before) / static_cast<float>(std::max(1, needed - before)), 0.0f,
            1.0f);
        item->Show(league.DailyScore, league.DailyScoreRewardMap);
        before = needed;
    }
}

void QunXiongScoreRewardView::OnGetDailyAward(const QunXiongScoreDailyReward& row) {
    if (UserInfo::QunXiongManager->DailyScore < row.RequireScore)
        SimpleTip::ShowTip(TextManger::CantGetScoreReward);
    else
        UserInfo::QunXiongManager->GetDailyScoreReward(row.RequireScore, {this, &QunXiongScoreRewardView::OnReward});
}

void QunXiongScoreRewardView::OnReward(StandardStatus status, const AwardViewModel::List& rewards) {
    if (status == StandardStatus::Success)
        MainCityManager::Open<RewardView>(TextManger::DailyScoreAward, rewards);
    else
        SimpleTip::ShowTip(TextManger::HaveGotScoreReward);
}

static const Template<QunXiongScoreRewardView> scoreRewardView(
    "Prefabs/UI/QunXiongScoreRewardView", [](QunXiongScoreRewardView& view, Layout& ui) {
        constexpr float Moon = -222;
        ui.Screen();
        auto* hall = ui.Add<BanquetHall>(1280, 720);
        hall->moon = Moon;
        hall->lanterns = {{-500, 246}, {60, 246}};
        hall->table = {10, 626};
        ui.At(Moon, 228, [&] { ui.Text("今日积分", 24, Color::Bytes(120, 82, 46)); });
        ui.At(Moon, 158, [&] { view.DailyScoreLb = ui.Centred(78, 230, Color::Bytes(150, 34, 28)); });
        for (int i = 0; i < 5; ++i) {
            ui.At(-548 + 162 * static_cast<float>(i), -148, [&] {
                ui.Column({.width = 160, .height = 390, .gap = 4, .across = Align::Middle}, [&] {
                    auto* item = ui.Here()->Add<QunXiongScoreItem>();
                    item->cup = ui.Add<Cup>(150, 130);
                    ui.Space(8);
                    item->titleLb = ui.Label(18, 156, Theme::OnDark);
                    item->CurTargetLb = ui.Label(40, 120, Theme::OnDark);
                    item->titleLb->alignment = item->CurTargetLb->alignment = Label::Alignment::Middle;
                    item->AwardObjs = ui.Repeat(3, [&](int) {
                        AwardObj* award = nullptr;
                        ui.Row({.width = 116, .gap = 8}, [&] {
                            award = ui.Here()->Add<AwardObj>();
                            award->icon = ui.Sprite(28, 28);
                            award->numLb = ui.Label(21, 80, Theme::OnDark);
                        });
                        return award;
                    });
                    ui.Stack(140, 54, [&] {
                        item->GetAwardObj = ui.Button("领 取", 138, 50);
                        item->takenObj = ui.Text("已领取", 20, Theme::OnDark.Faded(0.6f))->gameObject;
                    });
                    view.scoreItemList.push_back(item);
                });
            });
        }
        ui.At(406, -40, [&] {
            ui.Stack(420, 586, [&] {
                ui.Add<HangingScroll>(420, 586);
                ui.At(0, 228, [&] {
                    ui.Field({.width = 402, .height = 104, .gap = 2, .padding = 6}, [&] {
                        ui.Row({.gap = 10}, [&] {
                            ui.Text("今日排名", 18, Theme::Soft);
                            view.CurRankLb = ui.Label(28, 120, Ink::Red);
                        });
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
