/*
 * Plays the banner that announces a stage. Show sets the texts and restarts two tweens that bring
 * the halves in from the sides; when the left one finishes, OnBrushesMet waits for displayDelay,
 * and End hides the banner and runs the caller's callback. The template at the end builds the
 * mirrored halves and sets the pointers on which Show relies.
 */
#include "battle/ui/StageChange.h"

#include "app/EngineUtils.h"
#include "platform/ui/Fade.h"
#include "platform/ui/Layout.h"
#include "platform/ui/Screen.h"

static std::string StageNumberText(int stage) {
    constexpr const char* numbers[] = {"零", "一", "二", "三", "四", "五", "六", "七", "八", "九", "十"};
    // Numbers from 0 to 10 are written as Chinese numerals; others, such as 12 or a negative one,
    // as digits.
    return stage >= 0 && stage < std::ssize(numbers) ? numbers[stage] : std::to_string(stage);
}

void StageChange::Show(int cur, int max, std::function<void()> onShowEnd) {
    m_onShowEnd = std::move(onShowEnd);
    // A battle with a single stage has nothing to count, so the halves read "开" and "战". Stage 2
    // of 3 gives "第二" and "阵".
    announcementStartLb->text = max == 1 ? "开" : "第" + StageNumberText(cur);
    announcementEndLb->text = max == 1 ? "战" : "阵";
    gameObject->SetActive(true);
    // The banner can be shown repeatedly. Without Clear, listeners of earlier calls would stay and
    // start several delays. Listening to one side is enough, as both tweens take equally long.
    left->onFinished.Clear();
    left->onFinished.Add({this, &StageChange::OnBrushesMet});
    left->Restart();
    right->Restart();
}

void StageChange::OnBrushesMet() {
    StartRoutine(EngineUtils::DelayExcuteIgnoreTimeScale(displayDelay, [this] { End(); }));
}

void StageChange::End() {
    // The callback is taken out and the banner hidden before the call, so that the callback may
    // call Show again: its new callback and the visible banner then aren't undone here.
    const auto onEnd = std::exchange(m_onShowEnd, nullptr);
    gameObject->SetActive(false);
    if (onEnd) onEnd();
}

static const Template<StageChange> banner("Prefabs/UI/StageChange", [](StageChange& view, Layout& ui) {
    ui.Here()->Add<Panel>()->depth = 25;  // in front of the fighters' health bars, which move on while it fades
    ui.Size(10, 10);
    constexpr float Width = 480, Height = 128;
    // Creates one half of the announcement: a text in mid-screen on a brush stroke that fades out to the side.
    const auto addAnnouncementHalf = [&](float side, Color ink, Label*& label) {
        GameObject* movingHalf = ui.At(0, 90, [&] {
            Brush* brush = ui.Brush({.width = Width, .height = Height}, [&] {
                // Moves the text from the middle of the stroke towards the middle of the screen,
                // so that the two texts end up close together.
                ui.At(-side * 140, 4, [&] { label = ui.CenteredLabel(84, 200, Theme::TextOnDark); });
            });
            brush->color = ink;
            brush->path = {{-side * Width / 2, 0}, {0, 6}, {side * Width / 2, -4}};
            brush->stroke = {.width = Height, .wetFraction = 0.55f, .hasPointedEnds = true, .seed = side > 0 ? 3 : 8};
        });
        auto* tween = movingHalf->Add<TweenPosition>();
        // Starts with the stroke's centre half its width beyond the edge of the widest screen, so
        // just out of sight. It ends at 480 / 2 + 4 = 244 from the middle, which leaves a gap of 8
        // between the strokes.
        tween->from = {side * (Screen::MaxSize.x + Width) / 2, 90, 0};
        tween->to = {side * (Width / 2 + 4), 90, 0};
        tween->seconds = 0.4f;
        return tween;
    };
    ui.Here()->Add<Fade>();
    view.right = addAnnouncementHalf(1, Ink::Red, view.announcementEndLb);
    view.left = addAnnouncementHalf(-1, Ink::Night, view.announcementStartLb);
});
