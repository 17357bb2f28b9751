/*
 * Plays a dice game on top of the gang manager's model: each action first takes the buttons away,
 * then sends a request, and the reply either starts an animation or leads back to a fresh display
 * of the state. A throw has three stages: the keeper shakes his cup, his event makes the window
 * drop the dice, and a timed routine ends in OnShowDone. That method is the only one that brings
 * the buttons back, so a path that doesn't reach it leaves the player without them.
 */
#include "social/gang/DiceWindow.h"

#include <algorithm>
#include <cmath>
#include <glm/common.hpp>

#include "app/EngineUtils.h"
#include "app/EventManager.h"
#include "app/texts/TextManger.h"
#include "app/ui/AwardObj.h"
#include "app/ui/TipOption.h"
#include "app/ui/TipPool.h"
#include "app/ui/UIType.h"
#include "config/ConfigManager.h"
#include "config/items/ItemConfig.h"
#include "config/texts/TextConfig.h"
#include "platform/base/Format.h"
#include "platform/scene/Time.h"
#include "platform/ui/Decor.h"
#include "platform/ui/Fade.h"
#include "platform/ui/OpaqueBackground.h"
#include "platform/ui/Painting.h"
#include "player/UserInfo.h"
#include "social/gang/GangManager.h"
#include "social/gang/GangSceneManager.h"
#include "social/gang/GangTexts.h"

void DiceWindow::Init() {
    OnClick(throwDiceBtn, {this, &DiceWindow::OnThrowDiceBtnClick});
    OnClick(freeChangeBtn, {this, &DiceWindow::OnFreeChangeBtnClick});
    OnClick(okBtn, {this, &DiceWindow::OnOkBtnClick});
    AddClick(GeneralRuleBtn, {this, [] {
                                  GangSceneManager::Instance()->RuleView->Show(
                                      TextManger::CommonRule, TextManger::GetTextByType(TextConfigType::DiceRule));
                              }});
    FullScreenWindow::Init();
}

// Starts with no buttons and no dice, so that nothing of an earlier game can be seen or clicked
// before the reply to RequestDiceInfo fills the window in OnShowDone.
void DiceWindow::Show() {
    ShowButtons(false, false);
    ShowDice(false);
    FullScreenWindow::Show();
    Listen(CustomEventType::OnDiceAniComplete, &DiceWindow::OnDiceAniComplete);
    RequestDiceInfo();
}

// A throw may still be running here. Its countdown would call OnShowDone later, and a shaking cup
// would still raise its event, so both are stopped, and the view returns to its normal size for
// the next opening.
void DiceWindow::Hide() {
    StopRoutines("landing");
    keeper->SetCupShaking(false);
    ZoomToTable(false);
    FullScreenWindow::Hide();
}

// After a lost reply the state of the dice is unknown, so it is requested once more. If that fails as well, the game
// stays blocked until the window is opened again.
void DiceWindow::RequestDiceInfo() {
    UserInfo::gangManger->SendGangDiceInfoReq(UntilHidden(&DiceWindow::OnShowDone), UntilHidden(&DiceWindow::Hide));
}

// --- Updating the widgets

void DiceWindow::OnShowDone() {
    const GangManager& manager = *UserInfo::gangManger;
    const GangDiceInfoModel& info = manager.gangDiceInfoModel;
    ZoomToTable(false);
    if (!info.HasDiceInfo()) {
        HandleDataError();
        return;
    }
    const GangConfig* levelConfig = ConfigManager::gangConfig.GetConfigByLevel(info.gangLv);
    const auto remainingOfTotalText = [](int remaining, int total) {
        return std::to_string(remaining) + "/" + std::to_string(total);
    };
    // Without a config for the gang's level the totals fall back to 0, so one remaining throw
    // reads "1/0" instead of, say, "1/3".
    remainTimesLb->text = remainingOfTotalText(manager.GetRemainDiceTimes(), levelConfig ? levelConfig->diceTimes : 0);
    throwTimesLb->text =
        remainingOfTotalText(manager.GetRemainChangeThrowTimes(), levelConfig ? levelConfig->diceChangeTimes : 0);
    todayBest->SetActive(info.isHasToayBest);
    todayBestLb->text = info.todayBestNickName;
    todayBestCountLb->text = Format("六个张飞 {0}次", info.todayBestCount);

    // The two flags can't both be true: NotThrow offers the first throw, Throwing offers claiming
    // and throwing again. In other states both are false and no game button is left; for two of
    // these a tip gives the reason.
    const bool isGameRunning = info.result == GangDiceInfoState::Throwing;
    ShowButtons(info.result == GangDiceInfoState::NotThrow, isGameRunning);
    ShowDice(isGameRunning);
    if (info.result == GangDiceInfoState::DiceTimesEnough) SimpleTip::ShowTip(TextManger::GangDiceTimesEnoughDesc);
    if (info.result == GangDiceInfoState::TodayExitSomeGang) SimpleTip::ShowTip(TextManger::TodayExitSomeGang);
}

// Also serves as the lock for requests: with both flags false the three game buttons are gone, so
// they can't send a second request while one is under way or the dice are moving.
void DiceWindow::ShowButtons(bool canThrow, bool isGameRunning) {
    Fade::FadeChange(surroundingWidgets);
    const GangManager& manager = *UserInfo::gangManger;
    const bool areAllSix = manager.GetGangDiceSixCount() == std::ssize(manager.gangDiceInfoModel.nums);
    throwDiceBtn->SetActive(canThrow);
    okBtn->SetActive(isGameRunning);
    freeChangeBtn->SetActive(isGameRunning && !areAllSix);
    const int price = manager.GetGangDiceChangeThrowDiamond();
    freeRethrowGlow->enabled = price == 0;
    rethrowPriceLb->text = price == 0 ? TextManger::Free : std::to_string(price) + TextManger::Diamond;
}

void DiceWindow::ShowDice(bool isGameRunning) {
    const GangDiceInfoModel& info = UserInfo::gangManger->gangDiceInfoModel;
    // A die without a number gets 0, which means hidden. The same goes for all dice when no game
    // runs, and the size check keeps a short list of numbers from being read past its end.
    for (size_t i = 0; i < dices.size(); ++i) dices[i]->Show(isGameRunning && i < info.nums.size() ? info.nums[i] : 0);
    AwardViewModel::List awards;
    for (const GangAward& award : info.awardList) {
        const AwardViewType type = award.itemId == GangAward::ContributionItemId          ? AwardViewType::GangDonate
                                   : award.itemId == static_cast<int>(CurrencyType::Gold) ? AwardViewType::Gold
                                                                                          : AwardViewType::Item;
        awards.emplace_back(type, award.count, std::to_string(award.itemId));
    }
    awardBg->SetActive(isGameRunning && !awards.empty());
    AwardObj::ShowAwardList(awardList, awards);
}

void DiceWindow::ZoomToTable(bool isZoomed) {
    const float scale = isZoomed ? 1.25f : 1;
    TweenScale::Begin(table, 0.4f, glm::vec3(scale, scale, 1));
    surroundingWidgets->SetActive(!isZoomed);
    TweenAlpha::Begin(darkCorners->gameObject, 0.4f, isZoomed ? 1 : 0);
}

// --- Throwing the dice and claiming the reward

void DiceWindow::OnThrowDiceBtnClick() {
    GangManager& manager = *UserInfo::gangManger;
    if (manager.GetRemainDiceTimes() <= 0) {
        SimpleTip::ShowTip(TextManger::RemainTimesNotEnough);
        return;
    }
    ShowButtons(false, false);
    manager.SendGangStartDiceReq(UntilHidden(&DiceWindow::ThrowDiceDone), UntilHidden(&DiceWindow::RequestDiceInfo));
}

// A refusal leaves no animation to end in OnShowDone, so the state is requested again to get the
// buttons back.
void DiceWindow::ThrowDiceDone(GangStartDiceState result) {
    if (ShowRefusal(result)) {
        RequestDiceInfo();
    } else {
        StartThrowAnimation(UserInfo::gangManger->gangDiceInfoModel.nums);
    }
}

void DiceWindow::OnFreeChangeBtnClick() {
    const int price = UserInfo::gangManger->GetGangDiceChangeThrowDiamond();
    if (price == 0) return PreChangeThrow();
    TipOption::Ask(Format(TextManger::ChangeThrowingByDiamond, price), [this, price] {
        // The answer can come after the window has been hidden, and then it must not send
        // anything. The balance is checked only now, since it may have changed while the question
        // was open.
        if (!IsShown()) return;
        if (UserInfo::EnoughDiamond(price)) {
            PreChangeThrow();
        } else {
            SimpleTip::ShowTip(TextManger::DiamondNotEnough);
        }
    });
}

void DiceWindow::PreChangeThrow() {
    ShowButtons(false, false);
    UserInfo::gangManger->SendGangDiceChangeThrowReq(UntilHidden(&DiceWindow::ChangeThrowDone),
                                                     UntilHidden(&DiceWindow::RequestDiceInfo));
}

// Sixes are kept and move to the front; the other dice are thrown again.
void DiceWindow::ChangeThrowDone(GangDiceChangeThrowState result, std::vector<int> newNums) {
    if (ShowRefusal(result)) {
        RequestDiceInfo();
        return;
    }
    // Sixes close up in the order of dices: with 6, 2, 6, 3, 1, 6 the dice 0, 2 and 5 slide to
    // places 0, 1 and 2, and the others are hidden. OnDiceAniComplete expects newNums to hold just
    // the three numbers for the others.
    int keptDiceCount = 0;
    for (Dice* dice : dices) {
        if (dice->num() == Dice::SideCount) {
            dice->SlideTo(keptDiceCount++);
        } else {
            dice->Hide();
        }
    }
    StartThrowAnimation(std::move(newNums));
}

void DiceWindow::OnOkBtnClick() {
    ShowButtons(false, false);
    UserInfo::gangManger->SendGangDiceCompleteReq(UntilHidden(&DiceWindow::DiceOkDone),
                                                  UntilHidden(&DiceWindow::RequestDiceInfo));
}

void DiceWindow::DiceOkDone(GangDiceCompleteState result) {
    if (ShowRefusal(result)) {
        RequestDiceInfo();
    } else {
        SimpleTip::ShowTip(TextManger::GangDiceCompleteSucc);
        // After success no request follows: OnShowDone reads the manager's model, which must
        // already reflect the claim.
        OnShowDone();
    }
}

// --- Animation of a throw

void DiceWindow::StartThrowAnimation(std::vector<int> numbers) {
    m_thrownDiceNumbers = std::move(numbers);
    awardBg->SetActive(false);
    ZoomToTable(true);
    keeper->SetCupShaking(true);
}

void DiceWindow::OnDiceAniComplete() {
    // The count of new numbers alone tells how many dice were kept: six numbers mean none, three
    // mean that the first three show sixes. The min drops surplus numbers and keeps the unsigned
    // subtraction from wrapping below zero.
    const size_t thrownDiceCount = std::min(m_thrownDiceNumbers.size(), dices.size()),
                 keptDiceCount = dices.size() - thrownDiceCount;
    // The slide moved the widgets but not their order in the list, so a kept six may belong to a
    // die further back. From here on the front entries show the sixes instead.
    for (size_t i = 0; i < keptDiceCount; ++i) dices[i]->Show(Dice::SideCount);
    for (size_t i = 0; i < thrownDiceCount; ++i) {
        // ShowWithAni doesn't throw a die that shows a six. After 6, 2, 6, 3, 1, 6 die 5 still has
        // its old six, so without Hide it would not fly.
        dices[keptDiceCount + i]->Hide();
        dices[keptDiceCount + i]->ShowWithAni(m_thrownDiceNumbers[i], static_cast<int>(i));
    }
    // Allows one flight for each thrown die and one more before the display is refreshed: seven
    // flights for six dice, four for three. The name "landing" is what Hide uses to stop the
    // routine.
    StartRoutine(EngineUtils::TimeCountDown(Dice::FlightSeconds * static_cast<float>(1 + thrownDiceCount),
                                            [this] { OnShowDone(); }),
                 "landing");
}

// --- The keeper of the dice game, an NPC who shakes the cup

void DiceKeeper::SetCupShaking(bool isShaking) {
    m_isCupShaking = isShaking;
    // Only the timer starts anew. m_cupLiftProgress is left alone, so the cup rises or sinks from
    // wherever it is instead of jumping.
    m_cupShakeSeconds = 0;
}

void DiceKeeper::OnAnimate() {
    constexpr float ShakeSeconds = 1, LiftSeconds = 0.2f;
    const float liftStep = Time::Delta() / LiftSeconds;
    // The cup takes 0.2 seconds either way: a frame of 0.02 seconds moves it by 0.1. This stands
    // before the early return because the cup still has to sink after the shaking has ended.
    m_cupLiftProgress = std::clamp(m_cupLiftProgress + (m_isCupShaking ? liftStep : -liftStep), 0.0f, 1.0f);
    if (!m_isCupShaking) return;
    m_cupShakeSeconds += Time::Delta();
    if (m_cupShakeSeconds < ShakeSeconds) return;
    // Cleared before the event goes out, so a full shake raises it once, and a handler that starts
    // the next shake wouldn't have it switched off again.
    m_isCupShaking = false;
    OnDiceAniComplete();
}

void DiceKeeper::OnDiceAniComplete() {
    EventManager::DispatchSimpleEvent(CustomEventType::OnDiceAniComplete);
}

void DiceKeeper::Draw(Painter& painter) {
    // One eased value blends the resting pose into the shaking one, so nothing jumps when the
    // shaking starts or stops. At lift 0 the sine terms of the cup drop out and it stands still at
    // 0.9 of its size; at 1 it swings around -118 degrees at 1.3.
    const float now = Time::RealIdleAnimationTime(), lift = glm::smoothstep(0.0f, 1.0f, m_cupLiftProgress);
    painter.Push({0, 0}, std::lerp(1.5f * std::sin(now), 5 * std::sin(now * 21), lift));
    Ink::DrawDisc(painter, {.signColor = Ink::Gold}, 88, "庄");
    painter.Pop();
    constexpr glm::vec2 PositionOnTable(-190, -74);
    const glm::vec2 shakenPosition(-150, -10 + 9 * std::sin(now * 24));
    const float shakenDegrees = -118 + 16 * std::sin(now * 27);
    painter.Push(glm::mix(PositionOnTable, shakenPosition, lift), shakenDegrees * lift,
                 glm::vec2(std::lerp(0.9f, 1.3f, lift)));
    DiceTable::DrawDiceCup(painter);
    painter.Pop();
}

// --- The window's background and widgets

namespace {

void DrawInfoBoard(Painter& painter) {
    Decor::DrawHangingBoard(painter, {0, 0}, {236, 116}, 270);
}

GameObject* AddBigButton(Layout& ui, const char* text, Style style, const char* name) {
    GameObject* button = ui.Button(text, 240, 84, style);
    button->Get<Button>()->label->fontSize = 34;
    button->name = name;
    return button;
}

}  // namespace

static const Template<DiceWindow> diceWindow("Prefabs/UI/DiceWindow", [](DiceWindow& window, Layout& ui) {
    ui.FullScreen();
    ui.Land();
    ui.At(0, 0, [&] {
        ui.Stack(Screen::Full, Screen::Full, [&] {
            window.table = ui.Here();
            const auto addPainting = [&](float x, float y, void (*drawFunction)(Painter&)) {
                ui.At(x, y, [&] {
                    auto* painting = ui.Add<Painting>(1, 1);
                    painting->paint = drawFunction;
                });
            };
            ui.At(0, 0, [&] {
                auto* background = ui.Add<OpaqueBackground>(Screen::Full, Screen::Full);
                background->paint = DiceTable::DrawHall;
                background->isDark = true;
            });
            ui.At(0, 252, [&] { window.keeper = ui.Add<DiceKeeper>(176, 176); });
            addPainting(0, 0, DiceTable::DrawTable);
            addPainting(DiceTable::BowlPosition.x, DiceTable::BowlPosition.y, DiceTable::DrawBowl);
            for (int i = 0; i < Dice::SideCount; ++i) {
                ui.At(DiceTable::BowlPosition.x, DiceTable::BowlPosition.y,
                      [&] { window.dices.push_back(ui.Add<Dice>(1, 1)); });
                window.dices.back()->index = i;
            }
        });
    });
    ui.At(0, 0, [&] {
        auto* cornerPainting = ui.Add<Painting>(1, 1);
        cornerPainting->paint = DiceTable::DrawDarkCorners;
        // Starts invisible and lies outside the table, so the zoom fades it in without scaling it.
        cornerPainting->SetAlpha(0);
        window.darkCorners = cornerPainting;
    });

    const auto buildSurroundingWidgets = [&] {
        // ShowButtons passes this object to Fade::FadeChange, and ZoomToTable switches it off as a
        // whole, so whatever must vanish during a throw belongs below it.
        window.surroundingWidgets = ui.Here();
        ui.Here()->Add<Fade>();
        const auto addBoard = [&](float x, const Layout::Build& buildContent) {
            ui.At(x, 226, [&] {
                ui.Stack(236, 116, [&] {
                    auto* boardPainting = ui.Add<Painting>(236, 116);
                    boardPainting->paint = DrawInfoBoard;
                    boardPainting->isDark = true;
                    buildContent();
                });
            });
        };
        const auto addCounter = [&](float y, const char* caption) {
            Label* label = nullptr;
            ui.At(0, y, [&] {
                ui.Row({.width = 196}, [&] {
                    ui.Text(caption, 23, Theme::TextOnDark);
                    ui.Space();
                    label = ui.Label(28, 60, Ink::Light);
                    label->alignment = Label::Alignment::Right;
                });
            });
            return label;
        };
        addBoard(-420, [&] {
            window.remainTimesLb = addCounter(23, "剩余投掷");
            window.throwTimesLb = addCounter(-23, "免费改投");
        });
        addBoard(410, [&] {
            window.todayBest = ui.Here();
            ui.At(0, 36, [&] { ui.Text("今日最佳", 18, Theme::TextOnDark); });
            ui.At(0, 4, [&] { window.todayBestLb = ui.PlayerName(22, 210, Ink::Light); });
            ui.At(0, -33, [&] { window.todayBestCountLb = ui.CenteredLabel(22, 210, Ink::Light); });
        });
        ui.At(-590, 212, [&] { ui.VerticalText("掷骰子", 50, Theme::TextOnDark); });
        constexpr float ColumnX = 484;  // centre line beside the bowl
        ui.At(ColumnX, -262, [&] { window.okBtn = AddBigButton(ui, "见好就收", Style::Jade, "okBtn"); });
        ui.At(-ColumnX, -262, [&] { window.throwDiceBtn = AddBigButton(ui, "投掷", Style::Main, "throwDiceBtn"); });
        // Shares its place with throwDiceBtn, which works because OnShowDone never turns both on.
        // Its own text is empty since the caption and the price are laid over it as two separate
        // texts.
        ui.At(-ColumnX, -262, [&] { window.freeChangeBtn = AddBigButton(ui, "", Style::Main, "freeChangeBtn"); });
        window.freeRethrowGlow = ui.Glow(window.freeChangeBtn);
        ui.InFrontOf(window.freeChangeBtn, 0, 12, [&] { ui.Text("改投", 34, Theme::TextOnDark); });
        ui.InFrontOf(window.freeChangeBtn, 0, -24,
                     [&] { window.rethrowPriceLb = ui.CenteredLabel(20, 200, Ink::Light); });
        ui.At(ColumnX, -140, [&] {
            ui.Lacquer({.width = 256, .height = 118, .align = Align::Middle, .crossAlign = Align::Middle}, [&] {
                window.awardBg = ui.Here();
                ui.Row({.gap = 0}, [&] {
                    window.awardList = ui.Repeat(3, [&](int) { return ui.Use<AwardObj>("Prefabs/UI/AwardObj"); });
                });
            });
        });
        ui.At(0, -334,
              [&] { window.awardLb = ui.Text("张飞越多，奖励越好：张飞魂石、帮派贡献等", 21, Theme::TextOnDark); });
        ui.AtEdge(Align::End, Align::Start, 594, 258,
                  [&] { window.GeneralRuleBtn = ui.Button("?", 40, 40, Style::Plain); });
    };
    // A panel of its own, so that these widgets fade without leaving a shadow of the table, which moves meanwhile.
    constexpr int PanelDepth = static_cast<int>(WindowLayer::MiddlePanel_9_12) + 1;
    ui.At(0, 0, [&] { ui.Stack(1, 1, [&] { ui.Panel(PanelDepth, buildSurroundingWidgets); }); });
    ui.CornerButtons(window.closeBtn);
});
