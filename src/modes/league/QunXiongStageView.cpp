/*
 * Shows the offices that have a monthly reward as a grid of items and lets the player claim one by
 * tapping it. UpdateDisplay gives each item its config through Init and then its state through
 * Show, and runs again when the league's change event arrives. A tap runs the handler from Init,
 * which leads to OnGetAward; that sends the request and shows the reward or a tip. CurStage and
 * SeaonStageRewardMap in the QunXiongManager are the shared state from which the claim states
 * follow.
 */
#include "modes/league/QunXiongStageView.h"

#include "app/texts/TextManger.h"
#include "app/ui/RewardView.h"
#include "app/ui/TipPool.h"
#include "city/MainCityManager.h"
#include "config/ConfigManager.h"
#include "config/modes/QunXiongConfig.h"
#include "modes/league/LeagueRewards.h"
#include "modes/league/QunXiongManager.h"
#include "modes/league/scenery/BanquetHall.h"
#include "platform/base/Text.h"
#include "platform/ui/Decor.h"
#include "player/UserInfo.h"

// A golden seal with the name of an office (a league rank). It is bright while its reward can be claimed and dimmed
// afterwards; before the office is reached, its place is empty.
class OfficeSeal : public Widget {
public:
    std::string name;
    ClaimState state = ClaimState::NotReached;

    std::optional<bool> IsDarkAt(glm::vec2) const override { return state == ClaimState::NotReached; }
    void Draw(Painter& painter) override;

private:
    void DrawName(Painter& painter, float width) const;
};

void OfficeSeal::Draw(Painter& painter) {
    if (state == ClaimState::NotReached)
        Decor::DrawSealMould(painter, size.x);
    else
        Decor::DrawOfficeSeal(painter, size.x, state == ClaimState::Claimable,
                              state == ClaimState::Claimed ? 0.22f : 0);
    DrawName(painter, size.x);
}

// Writes the name in vertical columns, the first on the right. Up to two characters share one
// column; with more, the first column gets the larger half, so three split into 2 and 1. At a
// width of 96 their font is 38.4 and the step 39.9: the first two stand 20 above and 20 below the
// middle, and the third stands alone at the middle of the left column.
void OfficeSeal::DrawName(Painter& painter, float width) const {
    const std::u32string letters = Text::Characters(name);
    const int count = static_cast<int>(letters.size()), lines = count <= 2 ? 1 : 2;
    const int firstLineLength = lines == 1 ? count : (count + 1) / 2;
    const float font = width * (lines == 1 ? 0.42f : 0.4f), step = font * 1.04f;
    for (int i = 0; i < count; ++i) {
        const bool isOnSecondLine = i >= firstLineLength;
        const int lineLength = isOnSecondLine ? count - firstLineLength : firstLineLength,
                  indexInLine = isOnSecondLine ? i - firstLineLength : i;
        const glm::vec2 at(lines == 1 ? 0 : font * (isOnSecondLine ? -0.53f : 0.53f),
                           step * (static_cast<float>(lineLength - 1) / 2 - static_cast<float>(indexInLine)));
        std::string letter;
        Text::Append(letter, letters[static_cast<size_t>(i)]);
        const bool isReached = state != ClaimState::NotReached;
        // The pale copy lies slightly to the right of the letter and below it. It must be drawn
        // first, so that the letter covers it and looks engraved.
        if (isReached) painter.Text(at + glm::vec2(1.2f, -1.4f), letter, font, Color::Bytes(255, 236, 180, 190));
        painter.Text(at, letter, font, isReached ? Color::Bytes(92, 52, 18) : Color::Bytes(112, 98, 88));
    }
}

// Keeps a pointer to row, so the config must live as long as the item can be shown or tapped.
void QunXiongStageItem::Init(const QunXiongStageConfig& row, Handler<const QunXiongStageConfig&> onClaim) {
    config = &row;
    onClick = std::move(onClaim);
    seal->name = CurTargetLb->text = row.Name;
    AwardObj::ShowAwardList(AwardObjs, AwardViewModel::TranslateNetItemInfo(row.EveryMonthAwardList));
    const Handler<GameObject*> onTap{this, [this] { onClick(*config); }};
    // The whole item reacts as well as the button, so a tap gets through even when the button is
    // hidden, and OnGetAward can then tell why there is no reward.
    OnClick(gameObject, onTap);
    OnClick(GetAwardObj, onTap);
}

void QunXiongStageItem::Show(int curStage, const OrderedMap<int, bool>& isClaimedByThreshold) {
    seal->state = GetClaimState(curStage, config->Stage, isClaimedByThreshold);
    CurTargetLb->color = ClaimStateColor(seal->state);
    GetAwardObj->SetActive(seal->state == ClaimState::Claimable);
    for (AwardObj* award : AwardObjs) award->icon->SetAlpha(seal->state == ClaimState::Claimed ? 0.45f : 1);
}

void QunXiongStageView::Show() {
    FullScreenWindow::Show();
    Listen(CustomEventType::QunXiongNotifyChange, &QunXiongStageView::UpdateDisplay);
}

void QunXiongStageView::UpdateDisplay() {
    std::vector<const QunXiongStageConfig*> stages;
    for (const auto& [id, stage] : ConfigManager::QunXiongStageConfig.AllConfigs())
        if (!stage.EveryMonthAwardList.empty()) stages.push_back(&stage);
    itemList->Show(stages, [this](QunXiongStageItem& item, const QunXiongStageConfig* stage) {
        // Init must come first, because Show reads the config that it stores.
        item.Init(*stage, {this, &QunXiongStageView::OnGetAward});
        item.Show(UserInfo::QunXiongManager->CurStage, UserInfo::QunXiongManager->SeaonStageRewardMap);
    });
}

void QunXiongStageView::OnGetAward(const QunXiongStageConfig& row) {
    // The stage is copied into the closure, so the reply does not depend on row.
    const auto onReply = [stage = row.Stage](StandardStatus status, const AwardViewModel::List& rewards) {
        if (status == StandardStatus::Success)
            MainCityManager::Open<RewardView>(TextManger::StageReward, rewards);
        else
            SimpleTip::ShowTip(UserInfo::QunXiongManager->CurStage < stage ? "主公还没有升到这个官阶哦"
                                                                           : "已经领取过这个官阶奖励了哦");
    };
    UserInfo::QunXiongManager->GetSeasonStageReward(row.Stage, {this, onReply});
}

static const Template<QunXiongStageItem> stageItem("Prefabs/UI/QunXiongStageAwardItem", [](QunXiongStageItem& item,
                                                                                           Layout& ui) {
    ui.Size(196, 268);
    ui.Column({.width = 196, .height = 268, .gap = 3, .crossAlign = Align::Middle}, [&] {
        ui.Space(22);
        item.seal = ui.Add<OfficeSeal>(96, 96);
        ui.Space(4);
        item.CurTargetLb = ui.CenteredLabel(21, 180, Theme::TextOnDark);
        item.AwardObjs = BuildAwards(ui, 3, 36);
        item.GetAwardObj = ui.Button("领 取", 128, 46);
    });
});

static const Template<QunXiongStageView> stageView("Prefabs/UI/QunXiongStageView", [](QunXiongStageView& view,
                                                                                      Layout& ui) {
    ui.FullScreen();
    auto* hall = ui.Add<BanquetHall>(Screen::Full, Screen::Full);
    hall->lanternCordTops = {{-500, 252}, {-250, 252}, {250, 252}, {500, 252}};
    hall->darkness = 0.2f;
    ui.At(0, -56, [&] {
        ui.Lacquer({.width = 1236, .height = 580, .padding = 16}, [&] {
            ui.Scroll([&] {
                // Six items of 196 with five gaps of 5 take 1201, which fits the 1204 left between
                // the paddings of the panel.
                view.itemList = ui.List<QunXiongStageItem>("Prefabs/UI/QunXiongStageAwardItem", 6, {.gap = 5});
            });
        });
    });
});
