/*
 * Builds the interface of a battle and keeps its displays up to date. The template at the end
 * creates the permanent widgets and stores pointers to them in the view, and the Show methods then
 * change these widgets. Pause menu, stage change and result screen are created on first use
 * instead. While the battle runs, wipe-out events record which enemy the result screen will
 * present, and the different result methods all lead to ShowResultScreen.
 */
#include "battle/ui/BattleUI.h"

#include "app/EngineUtils.h"
#include "app/texts/IconData.h"
#include "app/ui/Blinks.h"
#include "battle/fighter/Fighter.h"
#include "battle/flow/BattleManager.h"
#include "battle/lord/LordUI.h"
#include "battle/ui/CastSlips.h"
#include "battle/ui/PauseGameMenu.h"
#include "battle/ui/ResultScreen.h"
#include "battle/ui/StageChange.h"
#include "city/guide/DialogueManager.h"
#include "platform/ui/HarmlessArea.h"
#include "platform/ui/Layout.h"
#include "platform/ui/Painting.h"
#include "platform/ui/UIRoot.h"

void BattleUI::OnCreate() {
    EventManager::AddEventListener(CustomEventType::Fighter_WipeOut, {this, &BattleUI::OnWipeOut});
    // Uses autoPlayBtn and autoPlayObj, so the template must have set both before this runs.
    ShowAutoPlay(false);
}

// Creates an overlay when it is first needed.
template <class T>
static T& GetOrCreateOverlay(T*& view, const char* path, BattleUI& screen) {
    // The pointer is passed by reference, so the new overlay is stored in the caller's member and
    // later calls return the same one.
    if (!view) view = Templates::Create<T>(path, screen.gameObject);
    return *view;
}

// --- Buttons for speed, automatic play and pause

void BattleUI::ShowCurGameSpeed(BattleSpeedLevel level) {
    addSpeedBtn->SetText(Skin::SealOf(IconData::GetBattleSpeedBtnName(level)).text);
    addSpeedBtn->style = level == BattleSpeedLevel::Normal ? Style::Dark : Style::Jade;
}

void BattleUI::ShowAutoPlay(bool value) {
    autoPlayBtn->style = value ? Style::Jade : Style::Dark;
    autoPlayObj->SetActive(value);
}

void BattleUI::ShowAutoLock() {
    autoPlayBtn->SetText(Skin::SealOf(IconData::AutoBattleLock).text);
    // ShowAutoPlay does not undo this: it changes the style and the glow, but does not enable the
    // button.
    autoPlayBtn->SetEnabled(false);
    autoPlayObj->SetActive(false);
}

void BattleUI::InitPauseAction(bool withRestart, std::function<void()> onQuit, std::function<void()> onResume,
                               std::function<void()> onRestart) {
    // The menu is created once, but Init runs with every call and receives the new handlers.
    GetOrCreateOverlay(pauseMenu, "Prefabs/UI/PauseGameMenu", *this)
        .Init(withRestart, std::move(onQuit), std::move(onResume), std::move(onRestart));
}

void BattleUI::ShowPauseGame(bool value) {
    // Before InitPauseAction there is no menu, and the call does nothing.
    if (pauseMenu) value ? pauseMenu->Show() : pauseMenu->Hide();
}

// --- Displays of stage, time and loot

void BattleUI::ShowStageProgress(int cur, int max) {
    stageLabel->text = std::to_string(cur) + "/" + std::to_string(max);
    // The listener is optional; it is set with BindProgressShow and gets the same numbers as the
    // label.
    if (onProgressChange) onProgressChange(cur, max);
}

void BattleUI::ShowChangeStage(int cur, int max, std::function<void()> onShowEnd) {
    GetOrCreateOverlay(stageChangeEffect, "Prefabs/UI/StageChange", *this).Show(cur, max, std::move(onShowEnd));
}

void BattleUI::ShowLeftTime(int seconds) {
    // The limit itself counts as urgent: with urgencyTime 10, the warning starts at 10 seconds,
    // not at 9. The colour is set in both cases, so it returns to normal if the time rises above
    // the limit again.
    const bool isUrgent = seconds <= urgencyTime;
    timeLabel->color = isUrgent ? Color::Bytes(255, 110, 90) : Theme::TextOnDark;
    // Restarts with each urgent update, so the clock pulses once per call.
    if (isUrgent) timeCntScaleTween->Restart();
    timeLabel->text = EngineUtils::FormatTimeToMinute(seconds);
}

void BattleUI::ShowGetLoot(BattleLootType type, int num) {
    LootCounterWidgets& counter = loot[static_cast<int>(type)];
    // num is the newly collected amount, not the total: calls with 5 and then 3 display 8.
    counter.num += num;
    counter.label->text = std::to_string(counter.num);
    counter.tween->Restart();
}

// --- Result screen

void BattleUI::CallAfterResultDelay(std::function<void()> showResult) {
    StartRoutine(EngineUtils::DelayExcuteIgnoreTimeScale(resultUIDelay, std::move(showResult)));
}

void BattleUI::OnWipeOut(BaseEventBody& info) {
    // The cast gives null if the sender is not a Fighter, and such events are skipped, as are
    // losses on the user's side.
    const auto* fighter = dynamic_cast<const Fighter*>(info.dispather());
    if (!fighter || fighter->IsOnUserSide()) return;
    // A lord replaces an ordinary enemy, but not the other way round. If a soldier, a lord and
    // another soldier fall in this order, the lord remains. Without a lord, the last fallen enemy
    // wins. Sharing the attributes instead of pointing to the fighter keeps them usable after the
    // fighter is gone.
    if (!m_beatenEnemy || !m_beatenEnemy->isLord || fighter->attribute->isLord) m_beatenEnemy = fighter->attribute;
}

void BattleUI::ShowResultScreen(ResultScreen::Result resultInfo, std::function<void()> handler) {
    // Without a battle manager the screen is still shown, but with neither a battle name nor
    // winners added here.
    if (const BattleManager* battle = BattleManager::instance()) {
        if (battle->curBattleConfig) resultInfo.battleName = battle->curBattleConfig->name;
        // Being in the list is not enough: summoned fighters and those not on the user's side are
        // left out of the winners.
        for (const Fighter* fighter : battle->userFighterList)
            if (fighter->IsOnUserSide() && !fighter->IsSummon) resultInfo.winners.push_back(fighter->attribute);
    }
    resultInfo.beatenEnemy = m_beatenEnemy;
    GetOrCreateOverlay(result, "Prefabs/UI/ResultScreen", *this)
        .Show(resultInfo, resultUIDelay, leaveDelay, std::move(handler));
}

void BattleUI::ShowResult(bool win, std::function<void()> handler, Award award, int getStar) {
    ShowResultScreen({.win = win, .star = getStar, .award = std::move(award)}, std::move(handler));
}

void BattleUI::ShowNoStarResult(BattleResult battleResult, std::function<void()> handler, Award award) {
    // Every result other than Win is displayed as a defeat. The star field is not set here and
    // keeps the default of Result.
    ShowResultScreen({.win = battleResult == BattleResult::Win, .award = std::move(award)}, std::move(handler));
}

// The new rank is accepted but not displayed, which is why its parameter has no name.
void BattleUI::ShowArenaResult(BattleResult battleResult, std::function<void()> handler, int, int getDiamond) {
    ShowResultScreen({.win = battleResult == BattleResult::Win, .diamond = getDiamond}, std::move(handler));
}

// --- Widget template of the battle's interface

static void BuildTopBar(BattleUI& view, Layout& ui) {
    const auto addButton = [&](const char* text, float width, const char* name) {
        GameObject* newButton = ui.Button(text, width, 62, Style::Dark);
        newButton->name = name;
        return newButton->Get<Button>();
    };
    ui.Pin(Align::Start, Align::Start, [&] {
        ui.Row([&] {
            view.pauseBtn = addButton("停", 70, "pauseBtn");
            view.addSpeedBtn = addButton("x1", 70, "addSpeedBtn");
            view.autoPlayBtn = addButton("自动", 88, "autoPlayBtn");
        });
    });
    Glow* autoPlayGlow = ui.Glow(view.autoPlayBtn->gameObject);
    autoPlayGlow->enabled = true;
    // ShowAutoPlay switches this whole object on and off, so the Glow component itself can stay
    // enabled.
    view.autoPlayObj = autoPlayGlow->gameObject;

    // Prepares a tween that ShowLeftTime or ShowGetLoot starts again with Restart; the size is the
    // scale it aims at, such as 1.25 for the clock.
    const auto addPulseTween = [](GameObject* object, float size) {
        auto* tween = object->Add<TweenScale>();
        tween->to = glm::vec3(size);
        tween->ease = Tween::Ease::Arc;
        return tween;
    };
    ui.Pin(Align::Middle, Align::Start, [&] {
        ui.Background(Skin::Note, {.padding = 8}, [&] {
            ui.Row({.gap = 18, .padding = 8}, [&] {
                view.stageLabel = ui.Text("1/1", 24, Color::Bytes(238, 196, 110));
                view.timeLabel = ui.Text("00:00", 36, Theme::TextOnDark);
            });
        });
    });
    view.timeCntScaleTween = addPulseTween(view.timeLabel->gameObject, 1.25f);

    ui.Pin(Align::End, Align::Start, [&] {
        ui.Row({.gap = 8}, [&] {
            // The order must match the values of BattleLootType, because ShowGetLoot uses the type
            // as an index into the same array.
            constexpr const char* icons[] = {IconData::GoldIcon, IconData::LootItem, IconData::DiamondIcon};
            for (int i = 0; i < 3; ++i) {
                BattleUI::LootCounterWidgets& counter = view.loot[i];
                ui.Background(Skin::Note, {.padding = 6}, [&] {
                    ui.Row({.gap = 8, .padding = 2}, [&] {
                        counter.counter = ui.Sprite(30, 30, icons[i])->gameObject;
                        counter.label = ui.Label(24, 62, Theme::TextOnDark);
                        counter.label->text = "0";
                    });
                });
                // The tween belongs to the icon, so the number beside it keeps its size.
                counter.tween = addPulseTween(counter.counter, 1.5f);
            }
        });
    });
}

// Creates the permanent widgets and fills the pointers of the view. The order of the calls
// matters: normalHudRoot has to come before the buttons in order to lie behind them.
static const Template<BattleUI> battleUI("Prefabs/UI/BattleUI", [](BattleUI& view, Layout& ui) {
    ui.FullScreen();
    auto* flash = ui.Add<Painting>(Screen::Full, Screen::Full);
    flash->gameObject->Add<MaskBlink>();
    flash->paint = [](Painter& painter) {  // white flash; too weak to harm photosensitive players, even if repeated
        painter.Box({0, 0}, Screen::Size(), 0, Theme::TextOnDark.WithAlpha(0.18f));
    };
    view.normalHudRoot = ui.At(0, 0, [] {});  // parent of health bars and numbers, behind all buttons
    ui.AtEdge(Align::Middle, Align::Start, 0, 0, [&] { ui.Add<CastSlips>(); });
    BuildTopBar(view, ui);
    view.specialUIPos = ui.AtEdge(Align::Middle, Align::Start, 0, 226, [] {});

    ui.AtEdge(Align::Start, Align::End, -444, -272, [&] { view.userLordUI = ui.Use<LordUI>("Prefabs/UI/LordUI"); });
    // The same object serves as the lord's interface and as the parent for other widgets at its
    // place.
    view.user_Lord_ui_Position = view.userLordUI->gameObject;
    view.magicManagerPostion = ui.AtEdge(Align::Start, Align::End, -380, -341, [] {});
    // Four empty parents in a row, 118 apart, at the horizontal offsets 218, 336, 454 and 572.
    // Their index in the vector follows this order.
    for (int i = 0; i < 4; ++i)
        view.user_Fighter_SkillUI_Position.push_back(
            ui.AtEdge(Align::End, Align::End, 218 + 118 * static_cast<float>(i), -272, [] {}));

    ui.AtEdge(Align::End, Align::Middle, 540, 10, [&] {
        view.changeStageBtn = ui.Button("进军", 150, 76)->Get<Button>();
        ui.Name("changeStageBtn");
        view.changeStageBtn->gameObject->Add<HarmlessArea>();
        ui.Glow(view.changeStageBtn->gameObject)->enabled = true;
    });
    view.dialogueManager = ui.Use<DialogueManager>("Prefabs/UI/DialogueManager");
});
