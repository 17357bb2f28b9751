#include "battle/ui/StageChange.h"

#include "app/EngineUtils.h"
#include "platform/ui/Fade.h"
#include "platform/ui/Layout.h"
#include "platform/ui/Screen.h"

static std::string NumberOf(int stage) {
    constexpr const char* numbers[] = {"零", "一", "二", "三", "四", "五", "六", "七", "八", "九", "十"};
    return stage >= 0 && stage < std::ssize(numbers) ? numbers[stage] : std::to_string(stage);
}

void StageChange::Show(int cur, int max, std::function<void()> onShowEnd) {
    m_onShowEnd = std::move(onShowEnd);
    leftLb->text = max == 1 ? "开" : "第" + NumberOf(cur);
    rightLb->text = max == 1 ? "战" : "阵";
    gameObject->SetActive(true);
    left->onFinished.Clear();
    left->onFinished.Add({this, &StageChange::OnMet});
    left->Restart();
    right->Restart();
}

void StageChange::OnMet() {
    StartRoutine(EngineUtils::DelayExcuteIgnoreTimeScale(displayDelay, [this] { End(); }));
}

void StageChange::End() {
    const auto ended = std::exchange(m_onShowEnd, nullptr);
    gameObject->SetActive(false);
    if (ended) ended();
}

static const Template<StageChange> banner("Prefabs/UI/StageChange", [](StageChange& view, Layout& ui) {
    ui.Here()->Add<Panel>()->depth = 25;  // in front of the fighters' health bars, which move on while it fades
    ui.Size(10, 10);
    constexpr float Long = 480, High = 128;
    // Creates one half of the announcement: a text in mid-screen on a brush stroke that fades out to the side.
    const auto half = [&](float side, Color ink, Label*& label) {
        GameObject* moving = ui.At(0, 90, [&] {
            Brush* brush = ui.Brush({.width = Long, .height = High}, [&] {
                ui.At(-side * 140, 4, [&] { label = ui.Centred(84, 200, Theme::OnDark); });
            });
            brush->color = ink;
            brush->way = {{-side * Long / 2, 0}, {0, 6}, {side * Long / 2, -4}};
            brush->stroke = {.width = High, .wet = 0.55f, .isSharp = true, .seed = side > 0 ? 3 : 8};
        });
        auto* tween = moving->Add<TweenPosition>();
        tween->from = {side * (Screen::Largest.x + Long) / 2, 90, 0};
        tween->to = {side * (Long / 2 + 4), 90, 0};
        tween->seconds = 0.4f;
        return tween;
    };
    ui.Here()->Add<Fade>();
    view.right = half(1, Ink::Red, view.rightLb);
    view.left = half(-1, Ink::Night, view.leftLb);
});
