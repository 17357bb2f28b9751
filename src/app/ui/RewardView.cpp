#include "app/ui/RewardView.h"

void RewardView::Show(const std::string& title, const AwardViewModel::List& viewModle) {
    titleLb->text = title;
    AwardObj::ShowAwardList(awardList, viewModle);
    Show();
    if (scaleTween) scaleTween->Restart();
    awardTable->Reposition();
}

static const Template<RewardView> rewardView("Prefabs/UI/RewardView", [](RewardView& window, Layout& ui) {
    window.titleLb = ui.Window(window, "获得奖励", 720, 460);
    ui.Field({.padding = 16, .across = Align::Middle, .fill = true}, [&] {
        ui.Scroll([&] {
            window.awardTable = ui.Table(6, {.gap = 14, .align = Align::Middle}, [&] {
                window.awardList = ui.Repeat(24, [&](int) { return ui.Use<AwardObj>("Prefabs/UI/AwardObj"); });
            });
        });
    });
    OnClick(ui.Button("收下", 200, 56), {&window, &FullScreenWindow::ClickOnClose});
    window.scaleTween = window.viewObj->Add<TweenScale>();
    window.scaleTween->from = {0.7f, 0.7f, 1};
    window.scaleTween->seconds = 0.25f;
    window.scaleTween->ease = Tween::Ease::Overshoot;
});
