/*
 * Runs the end of a battle, from the delayed result to the moment the player leaves. Show starts
 * independent timers that ignore the time scale: one displays the result, one hands over the leave
 * handler, one permits taps, and one may open the level-up window. Display then fills the widgets
 * built by the template, with rewards or, if there are none for the lord and fighters, with the
 * winners. Taps and jump buttons both end in Leave, which does nothing until the handler has
 * arrived and runs it only once.
 */
#include "battle/ui/ResultScreen.h"

#include <algorithm>

#include "app/EngineUtils.h"
#include "app/GameFactory.h"
#include "app/texts/IconData.h"
#include "app/ui/UIType.h"
#include "battle/FighterBattleAttribute.h"
#include "battle/loot/AwardSlots.h"
#include "battle/ui/ResultSky.h"
#include "city/MainCityManager.h"
#include "config/items/ItemConfig.h"
#include "net/records/NetAwards.h"
#include "platform/scene/Time.h"
#include "platform/ui/Fade.h"
#include "platform/ui/HarmlessArea.h"
#include "platform/ui/Layout.h"
#include "platform/ui/UIRoot.h"
#include "player/UserInfo.h"
#include "player/items/ItemSlots.h"
#include "player/lord/LordLvUpWindow.h"

void ResultScreen::OnCreate() {
    viewObj->SetActive(false);
    // A level-up window that still exists takes precedence: the tap opens it instead of leaving.
    // Only when it is gone does a tap leave.
    OnClick(viewObj, {this, [this] {
                          if (m_canLeave && !ShowLevelUp()) Leave();
                      }});
    const auto bindJumpButton = [this](GameObject* button, UIType window) {
        // Jumps don't check m_canLeave; they depend only on the leave handler being set.
        OnClick(button, {this, [this, window] { JumpTo(window); }});
    };
    bindJumpButton(JumpToLottery, UIType::Lottery);
    bindJumpButton(JumpFighter, UIType::FighterList);
    bindJumpButton(JumpLord, UIType::LordBeastWindow);
}

void ResultScreen::Show(const Result& result, float resultUIDelay, float leaveDelay, std::function<void()> onLeave) {
    // Captures a copy of the result, because the caller's object may be gone when the timer fires.
    // The shared pointers in it keep the reward and the fighters alive.
    StartRoutine(EngineUtils::DelayExcuteIgnoreTimeScale(resultUIDelay, [this, result] { Display(result); }));
    // Without stars the handler is handed over with no delay, so the jump buttons can work before
    // taps are allowed.
    StartRoutine(EngineUtils::DelayExcuteIgnoreTimeScale(
        result.star < 0 ? 0 : leaveDelay, [this, onLeave = std::move(onLeave)] { onClickHandle = onLeave; }));
    // Taps on skills must not close the result before the player has seen it. If he has quit the battle, which is still
    // paused then, he already knows the result.
    const float tapDelay =
        Time::IsPaused() ? leaveDelay : std::max(leaveDelay, resultUIDelay + ResultSky::OpeningSeconds);
    // May fire before or after Display. Both orders work, because Display sets the tip from
    // m_canLeave.
    StartRoutine(EngineUtils::DelayExcuteIgnoreTimeScale(tapDelay, [this] {
        m_canLeave = true;
        leaveTip->SetActive(true);
    }));

    // Without such a window there is no level-up to announce, and m_levelUpWindow stays empty.
    const auto* levelUpWindow = FindComponent<LordLvUpWindow>();
    if (!levelUpWindow) return;
    m_levelUpWindow = levelUpWindow->gameObject;
    // Hidden until the experience animation has had its time; a permitted tap can bring it up
    // earlier.
    m_levelUpWindow->SetActive(false);
    constexpr float ExperienceSeconds = 2.4f;
    // Calls the same method as a tap. If the player has already closed the window by then, nothing
    // happens.
    StartRoutine(EngineUtils::DelayExcuteIgnoreTimeScale(resultUIDelay + ExperienceSeconds, [this] { ShowLevelUp(); }));
}

bool ResultScreen::ShowLevelUp() {
    if (!m_levelUpWindow) return false;
    m_levelUpWindow->SetActive(true);
    return true;
}

// Shows the number of a reward, or hides it if it is 0.
static void ShowCount(Label& number, int count) {
    // The text is set even for 0 or -1, but then the number's parent is hidden together with its
    // icon.
    number.text = "+" + std::to_string(count);
    number.gameObject->Parent()->SetActive(count > 0);
}

void ResultScreen::Display(const Result& result) {
    viewObj->SetActive(true);
    sky->Begin(result.win);
    resultObj->SetActive(result.win);
    LoseObj->SetActive(!result.win);
    // Taps may already be allowed if the battle was quit, so the tip can't simply start hidden.
    leaveTip->SetActive(m_canLeave);
    for (size_t i = 0; i < starScale.size(); ++i) {
        GameObject* star = starScale[i]->gameObject;
        // The stars lie outside resultObj, so hiding that after a defeat doesn't hide them. The
        // parent also holds the empty star behind the golden one.
        star->Parent()->SetActive(result.win && result.star >= 0);
        // With 2 stars, indices 0 and 1 turn golden and index 2 shows just its empty outline.
        star->SetActive(static_cast<int>(i) < result.star);
        // Starts the growth now, so that its delay counts from the moment the result appears.
        if (star->IsActive()) starScale[i]->Restart();
    }
    // Everything below fills widgets that are shown only after a victory.
    if (!result.win) return;
    battleNameLb->text = result.star < 0 ? result.battleName : "";
    battleNameLb->fontSize = result.award ? 76 : 100;  // smaller if rewards are shown below the text
    // The lord's slot is part of the template, so it must be hidden here and shown again only if
    // it gets content.
    lordAwardItem->Hide();
    ShowCount(*goldAward, result.award ? result.award->gainGold : 0);
    // A battle reward takes precedence over the arena's diamonds. Without either, the -1 hides the
    // number.
    ShowCount(*diamondAward, result.award ? result.award->gainDiamond : result.diamond);
    if (result.award) ShowReward(*result.award);
    // The order of the conditions matters: the reward may be read only if it exists. Gold or items
    // alone still leave room for the winners.
    if (!result.award || (!result.award->lordAward && result.award->fighterAwardMap.empty())) ShowWinners(result);
}

void ResultScreen::ShowWinners(const Result& result) {
    for (const auto& winner : result.winners) {
        // The lord uses his ready-made slot; each other winner gets a new one in the grid.
        if (winner->isLord) {
            lordAwardItem->Show();
            lordAwardItem->ShowPortraitOnly(*winner);
            continue;
        }
        FighterAwardSlot* slot = GameFactory::CreateFighterAwardSlot();
        GameFactory::InitWithParentTransform(slot->gameObject, fighterAwardGrid->gameObject);
        slot->ShowPortraitOnly(*winner);
    }
    if (result.beatenEnemy)
        Templates::Create<PieceWidget>("Prefabs/UI/FallenEnemy", fighterAwardGrid->gameObject)->name =
            result.beatenEnemy->iconName;
}

void ResultScreen::ShowReward(const NetBattleAward& award) {
    for (const NetChangeItemInfo& item : award.itemAward) {
        // Gold and diamonds are left out here because Display already shows them from gainGold and
        // gainDiamond.
        const bool hasOwnLabel = item.typeId == ItemConfig::Gold || item.typeId == ItemConfig::Diamond;
        if (hasOwnLabel || item.changeNum <= 0) continue;
        ItemAwardSlot* slot = GameFactory::CreateItemAwardSlot();
        GameFactory::InitWithParentTransform(slot->gameObject, itemAwardGrid->gameObject);
        slot->ShowAward(item.typeId, item.changeNum);
    }
    if (award.lordAward) {
        lordAwardItem->Show();
        // Reads the player's lord, who must be loaded whenever a reward contains a part for him.
        lordAwardItem->GetAward(*UserInfo::lordInfo, *award.lordAward);
    }
    for (const auto& [typeId, learned] : award.fighterAwardMap) {
        const auto hero = UserInfo::GetFighterDetail(typeId);
        // Skips a reward for a fighter that the player's data doesn't contain, as the slot needs
        // his details.
        if (!hero) continue;
        FighterAwardSlot* slot = GameFactory::CreateFighterAwardSlot();
        GameFactory::InitWithParentTransform(slot->gameObject, fighterAwardGrid->gameObject);
        slot->GetAward(hero, learned);
    }
}

void ResultScreen::JumpTo(UIType window) {
    // Stored before leaving, so that the choice is in place when the leave handler runs.
    MainCityManager::_recoverUI = window;
    Leave();
}

void ResultScreen::Leave() {
    // Empties the member before the call, so a second tap or a nested call finds nothing to run.
    // The local copy also keeps the handler alive if it destroys this screen.
    if (const auto leave = std::exchange(onClickHandle, nullptr)) leave();
}

// Light around a star.
struct StarGlow : Widget {
    void Draw(Painter& painter) override { Ink::DrawLight(painter, {0, 0}, size * 0.85f, Ink::Light.WithAlpha(0.4f)); }
};

// Builds the widgets and stores them in the view's fields. The sky must exist before the texts are
// registered with it at the end.
static const Template<ResultScreen> resultScreen("Prefabs/UI/ResultScreen", [](ResultScreen& view, Layout& ui) {
    ui.FullScreen(30);  // drawing depth: in front of the health bars, behind the pause menu
    const auto addCurrency = [&](const char* icon, Label*& number) {
        ui.Column({.width = 76, .gap = 2, .crossAlign = Align::Middle}, [&] {
            ui.Sprite(64, 64, icon);
            number = ui.Label(18, 84, Theme::TextOnDark);
        });
    };
    constexpr float ContentX = 200;  // centre line of everything beside the sun
    view.viewObj = ui.At(0, 0, [&] {
        ui.Here()->Add<Fade>();
        view.sky = ui.Add<ResultSky>(Screen::Full, Screen::Full);
        for (int i = 0; i < 3; ++i) {
            const float size = i == 1 ? 144.0f : 116.0f;
            // Puts the stars at x = 58, 200 and 342, with the larger one in the middle.
            ui.At(ContentX + 142 * static_cast<float>(i - 1), 238, [&] {
                ui.Stack(size, size, [&] {
                    ui.Sprite(size * 0.9f, size * 0.9f, Skin::EmptyStar)->color = Color::Bytes(255, 230, 210, 90);
                    GameObject* star = ui.Stack(size, size, [&] {
                        ui.Add<StarGlow>(size, size);
                        ui.Sprite(size, size, Skin::GoldStar);
                    });
                    // Only the golden star grows; the empty one behind it stands still and marks
                    // the place.
                    auto* scale = star->Add<TweenScale>();
                    scale->from = glm::vec3(0);
                    scale->to = glm::vec3(1);
                    // The stars start after 0.7, 0.92 and 1.14 seconds, the first one just after
                    // the stamp has hit the sun at 0.55. The last is done at 1.49.
                    scale->delay = 0.7f + 0.22f * static_cast<float>(i);
                    scale->seconds = 0.35f;
                    scale->ease = Tween::Ease::Overshoot;
                    view.starScale.push_back(scale);
                });
            });
        }
        view.resultObj = ui.At(0, 0, [&] {
            ui.At(ContentX, 214, [&] { view.battleNameLb = ui.CenteredLabel(100, 800, Color::Bytes(255, 246, 226)); });
            ui.At(ContentX, 48, [&] {  // the rewards move up if the items need a second row
                ui.Column({.height = 200, .crossAlign = Align::Middle}, [&] {
                    ui.Row({.gap = 8, .crossAlign = Align::Start}, [&] {
                        addCurrency(IconData::GoldIcon, view.goldAward);
                        addCurrency(IconData::DiamondIcon, view.diamondAward);
                        view.itemAwardGrid = ui.Table(6, {.gap = 8}, [] {});
                    });
                });
            });
            ui.At(0, -186, [&] {
                view.fighterAwardGrid = ui.Table(
                    0, {.gap = 14}, [&] { view.lordAwardItem = ui.Use<LordAwardSlot>("Prefabs/UI/LordAwardSlot"); });
            });
        });
        // The text is above the shore. The buttons are above 鸣金收兵 in the pause menu, which the player may still be
        // tapping.
        view.LoseObj = ui.At(ContentX, 27, [&] {
            ui.Column({.gap = 96, .crossAlign = Align::Middle}, [&] {
                ui.Text("胜败乃兵家常事，养精蓄锐再来", 28, Theme::TextOnDark);
                ui.Row({.gap = 26}, [&] {
                    view.JumpToLottery = ui.Button("招募名将", 180, 62, Style::Main);
                    view.JumpFighter = ui.Button("培养武将", 180, 62, Style::Jade);
                    view.JumpLord = ui.Button("提升主公", 180, 62, Style::Jade);
                });
            });
        });
        // Only possible here, once both groups exist. The stars belong to neither and keep their
        // own animation.
        for (GameObject* textGroup : {view.resultObj, view.LoseObj}) view.sky->AddFadingText(textGroup);
        view.leaveTip =
            ui.AtEdge(Align::Middle, Align::End, 0, -334, [&] { ui.Text("点击屏幕离开", 20, Theme::TextOnDark); });
    });
    view.viewObj->name = "result";
    view.viewObj->Add<HarmlessArea>();
});
