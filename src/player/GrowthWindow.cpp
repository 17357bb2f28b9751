/*
 * Builds and animates a window that compares old and new values. Build creates both pictures and
 * one row per entry of Attributes, and must run before Play. Play first puts everything into the
 * old state, then starts a routine that draws the stroke, reveals the new picture and hands each
 * row its new value with a growing delay. The rows run their own routines, so the window's routine
 * doesn't wait for them.
 */
#include "player/GrowthWindow.h"

#include <utility>

#include "player/items/SkillItems.h"

AttrGrowthView* AttrGrowthView::Make(Layout& ui, float width) {
    AttrGrowthView* view = nullptr;
    ui.Row({.width = width, .height = 36}, [&] {
        view = ui.Here()->Add<AttrGrowthView>();
        view->titleLb = ui.Label(22, width * 0.32f, Theme::SecondaryText);
        view->preValue = ui.Label(24, width * 0.23f);
        ui.Stack(60, 30, [&] {
            view->arrow = ui.Arrow({-28, 0}, {28, 0}, 0, Ink::Gold);
            view->arrow->stroke.width = 11;
        });
        view->curValue = ui.Label(26, width * 0.24f, Theme::Good);
        view->valueTween = view->curValue->gameObject->Add<TweenScale>();
        view->valueTween->from = glm::vec3(1.4f);
    });
    return view;
}

void AttrGrowthView::Show(const std::string& title, const FormatValue& pre, const FormatValue& cur) {
    AttrChangeView::Show(title, pre, cur);
    arrow->gameObject->SetActive(!curValue->text.empty());
    // Compares the displayed texts, so a change too small to be visible counts as unchanged.
    curValue->color = curValue->text == preValue->text ? Theme::SecondaryText : Theme::Good;
}

void AttrGrowthView::Play(float delay, float seconds, const std::string& newValue) {
    arrow->drawnFraction = 0;
    // Ends a run still in progress, which would otherwise set its own value later.
    StopAllRoutines();
    StartRoutine(PlayAnimation(delay, seconds, newValue));
}

// newValue is taken by value, since the routine outlives the call that started it.
Routine AttrGrowthView::PlayAnimation(float delay, float seconds, std::string newValue) {
    co_await Seconds(delay);
    TweenValue::Begin(arrow->gameObject, 0, 1, seconds, [this](float part) { arrow->drawnFraction = part; });
    co_await Seconds(seconds);
    if (curValue->text == newValue) co_return;  // unchanged attributes have no animation
    curValue->text = std::move(newValue);
    curValue->color = Theme::Good;
    valueTween->Restart();
}

void GrowthWindow::Hide() {
    // The routine would otherwise go on revealing the new picture and starting rows after the
    // window is hidden.
    m_animationRoutine.Stop();
    FullScreenWindow::Hide();
}

void GrowthWindow::Play(const std::string& icon, std::vector<AttributeChange> values, const SkillConfig* skill) {
    preIcon->name = curIcon->name = icon;
    curIcon->gameObject->SetActive(false);
    iconBorderEffect->enabled = false;
    iconEffect->drawnFraction = 0;
    if (newSkill) newSkill->Hide();
    for (size_t i = 0; i < attrChangeViewList.size(); ++i) {
        AttrGrowthView& view = *attrChangeViewList[i];
        // Shows the old value on both sides until the row's own animation puts in the new one.
        // values must have an entry for each row, in the order of Attributes, since both are read
        // by the same index.
        view.Show(values[i].title, values[i].pre, values[i].pre);
        view.arrow->drawnFraction = 0;
    }
    m_animationRoutine.Stop();
    m_animationRoutine = StartRoutine(PlayAnimation(std::move(values), skill));
}

Routine GrowthWindow::PlayAnimation(std::vector<AttributeChange> values, const SkillConfig* skill) {
    constexpr float BrushSeconds = 0.35f;
    co_await Seconds(effectStartDelay);
    TweenValue::Begin(iconEffect->gameObject, 0, 1, BrushSeconds,
                      [this](float part) { iconEffect->drawnFraction = part; });
    // Begin doesn't wait, so the routine sleeps for the length of the stroke.
    co_await Seconds(BrushSeconds);
    curIcon->gameObject->SetActive(true);
    iconTween->Restart();
    // The glow and the rows wait until the picture has settled, for as long as its tween lasts.
    co_await Seconds(iconTween->seconds);
    iconBorderEffect->enabled = true;
    if (newSkill) newSkill->Show(skill);
    for (size_t i = 0; i < attrChangeViewList.size(); ++i) {
        // With an interval of 0.2, the rows start after 0, 0.22, 0.44, 0.66 and 0.88 seconds; the
        // extra 0.02 lets one row's arrow finish before the next begins.
        const float delay = static_cast<float>(i) * (arrowEffectInterval + 0.02f);
        attrChangeViewList[i]->Play(delay, arrowEffectInterval, values[i].cur);
    }
}

void GrowthWindow::Build(Layout& ui, std::string_view title, float height,
                         const std::function<void()>& buildBelowPiece) {
    constexpr float Width = 620, PieceSize = 150;
    ui.Window(*this, title, Width, height);
    const auto buildPiece = [&] {
        PieceWidget* pieceWidget = nullptr;
        ui.Column({.width = PieceSize, .gap = 6, .crossAlign = Align::Middle}, [&] {
            ui.Stack(PieceSize, PieceSize, [&] { pieceWidget = ui.Piece(PieceSize); });
            // Runs once per picture, so a callback that stores its widgets must tell them apart by
            // the order of calls: old picture first, then new.
            buildBelowPiece();
        });
        return pieceWidget;
    };
    ui.Row({.gap = 30}, [&] {
        preIcon = buildPiece();
        ui.Stack(120, 60, [&] { iconEffect = ui.Arrow({-60, 0}, {60, 0}, 0.12f, Ink::Gold); });
        curIcon = buildPiece();
    });
    iconTween = curIcon->gameObject->Add<TweenScale>();
    iconTween->from = glm::vec3(1.8f);
    iconTween->ease = Tween::Ease::In;
    iconTween->seconds = 0.25f;
    iconBorderEffect = ui.Glow(curIcon->gameObject, true);
    ui.Column({.gap = 6}, [&] {
        attrChangeViewList =
            ui.Repeat(static_cast<int>(Attributes.size()), [&](int) { return AttrGrowthView::Make(ui, 480); });
    });
}

// Adds the panel with a newly unlocked skill. It overlaps the lower edge of the window's sheet.
void GrowthWindow::BuildNewSkill(Layout& ui) {
    ui.At(0, -270, [&] {
        ui.Lacquer({.width = 590, .height = 108, .padding = 9}, [&] {
            // Play shows or hides this panel only if it was built; without this call newSkill
            // stays null.
            newSkill = ui.Here()->Add<SkillDescItem>();
            ui.Row({.gap = 16}, [&] {
                newSkill->icon = ui.Sprite(80, 80);
                ui.Column({.gap = 2}, [&] {
                    ui.Row({.gap = 12}, [&] {
                        ui.Text("新技能", 18, Ink::Gold);
                        newSkill->nameLb = ui.Label(26, 300);
                    });
                    newSkill->descLb = ui.Paragraph(21, 466, 54);
                });
            });
        });
    });
}
