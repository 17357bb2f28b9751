#include "app/ui/RewardView.h"

void RewardView::Show(const std::string& title, const AwardViewModel::List& viewModle) {
    titleLb->text = title;
    titleLb->gameObject->Parent()->SetActive(!title.empty());  // with the line below it
    AwardObj::ShowAwardList(awardList, viewModle);
    Show();
    Layout::Arrange(viewObj);  // the sheet is as large as what was gained
    if (scaleTween) scaleTween->Restart();
}

void RewardView::Show(const std::string& title, const std::vector<NetChangeItemInfo>& awards) {
    if (!awards.empty()) Show(title, AwardViewModel::TransformNetAward(awards));
}

static const Template<RewardView> rewardView("Prefabs/UI/RewardView", [](RewardView& window, Layout& ui) {
    ui.Screen();
    window.viewObj = ui.Sheet({.width = 680, .gap = 20}, [&] {
        window.titleLb = ui.Title("获得奖励", 30);
        window.awardTable = ui.Table(6, {.width = 600, .gap = 16, .align = Align::Middle}, [&] {
            window.awardList = ui.Repeat(24, [&](int) { return ui.Use<AwardObj>("Prefabs/UI/AwardObj"); });
        });
        window.closeBtn = ui.Button("收下", 200, 56);
        window.scaleTween = ui.Here()->Add<TweenScale>();
    });
    window.scaleTween->from = {0.7f, 0.7f, 1};
    window.scaleTween->seconds = 0.25f;
    window.scaleTween->ease = Tween::Ease::Overshoot;
});
