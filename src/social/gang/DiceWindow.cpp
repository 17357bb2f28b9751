#include "social/gang/DiceWindow.h"

#include "app/EngineUtils.h"
#include "app/EventManager.h"
#include "app/texts/TextManger.h"
#include "app/ui/AwardObj.h"
#include "app/ui/TipOption.h"
#include "app/ui/TipPool.h"
#include "config/ConfigManager.h"
#include "config/items/ItemConfig.h"
#include "config/texts/TextConfig.h"
#include "platform/base/Format.h"
#include "platform/scene/Time.h"
#include "platform/ui/Decor.h"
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
    AddClick(GeneralRuleBtn, {this, [](GameObject*) {
                                  GangSceneManager::Instance()->RuleView->Show(
                                      TextManger::CommonRule, TextManger::GetTextByType(TextConfigType::DiceRule));
                              }});
    FullScreenWindow::Init();
}

void DiceWindow::Show() {
    ShowButtons(false, false);
    ShowDice(false);
    FullScreenWindow::Show();
    Listen(CustomEventType::OnDiceAniComplete, &DiceWindow::OnDiceAniComplete);
    AskForDice();
}

void DiceWindow::Hide() {
    StopRoutines("landing");
    keeper->SetThrowing(false);
    LookCloser(false);
    FullScreenWindow::Hide();
}

// After a lost reply the state of the dice is unknown, so it is requested once more. If that fails as well, the game
// stays blocked until the window is opened again.
void DiceWindow::AskForDice() {
    UserInfo::gangManger->SendGangDiceInfoReq(UntilHidden(&DiceWindow::OnShowDone),
                                              UntilHidden(&DiceWindow::OnLostAgain));
}
void DiceWindow::OnLost() {
    AskForDice();
}
void DiceWindow::OnLostAgain() {
    Hide();
}

// --- Updating the widgets

void DiceWindow::OnShowDone() {
    const GangManager& manager = *UserInfo::gangManger;
    const GangDiceInfoModel& info = manager.gangDiceInfoModel;
    LookCloser(false);
    if (info.result == GangDiceInfoState::DataError) {
        TellDataError();
        return;
    }
    const GangConfig* level = ConfigManager::gangConfig.GetConfigByLevel(info.gangLv);
    const auto times = [](int left, int whole) { return std::to_string(left) + "/" + std::to_string(whole); };
    remainTimesLb->text = times(manager.GetRemainDiceTimes(), level ? level->diceTimes : 0);
    throwTimesLb->text = times(manager.GetRemainChangeThrowTimes(), level ? level->diceChangeTimes : 0);
    todayBest->SetActive(info.isHasToayBest);
    todayBestLb->text = Format("{0}\n六个张飞 {1}次", info.todayBestNickName, info.todayBestCount);

    const bool isOpen = info.result == GangDiceInfoState::Throwing;
    ShowButtons(info.result == GangDiceInfoState::NotThrow, isOpen);
    ShowDice(isOpen);
    if (info.result == GangDiceInfoState::DiceTimesEnough) SimpleTip::ShowTip(TextManger::GangDiceTimesEnoughDesc);
    if (info.result == GangDiceInfoState::TodayExitSomeGang) SimpleTip::ShowTip(TextManger::TodayExitSomeGang);
}

void DiceWindow::ShowButtons(bool canThrow, bool isOpen) {
    const GangManager& manager = *UserInfo::gangManger;
    const bool allSix = manager.GetGangDiceSixCount() == std::ssize(manager.gangDiceInfoModel.nums);
    throwDiceBtn->SetActive(canThrow);
    okBtn->SetActive(isOpen);
    freeChangeBtn->SetActive(isOpen && !allSix);
    const int price = manager.GetGangDiceChangeThrowDiamond();
    isFree->enabled = price == 0;
    changePrice->text = price == 0 ? TextManger::Free : std::to_string(price) + TextManger::Diamond;
}

void DiceWindow::ShowDice(bool isOpen) {
    const GangDiceInfoModel& info = UserInfo::gangManger->gangDiceInfoModel;
    for (size_t i = 0; i < dices.size(); ++i) dices[i]->Show(isOpen && i < info.nums.size() ? info.nums[i] : 0);
    AwardViewModel::List awards;
    for (const GangAward& award : info.awardList) {
        const AwardViewType type = award.itemId == GangAward::Contribution                ? AwardViewType::GangDonate
                                   : award.itemId == static_cast<int>(CurrencyType::Gold) ? AwardViewType::Gold
                                                                                          : AwardViewType::Item;
        awards.emplace_back(type, award.count, std::to_string(award.itemId));
    }
    awardBg->SetActive(isOpen && !awards.empty());
    AwardObj::ShowAwardList(awardList, awards);
}

void DiceWindow::LookCloser(bool value) {
    const float scale = value ? 1.25f : 1;
    TweenScale::Begin(table, 0.4f, glm::vec3(scale, scale, 1));
    around->SetActive(!value);
    TweenAlpha::Begin(darkness->gameObject, 0.4f, value ? 1 : 0);
}

// --- Throwing the dice and claiming the reward

void DiceWindow::OnThrowDiceBtnClick(GameObject*) {
    GangManager& manager = *UserInfo::gangManger;
    if (manager.GetRemainDiceTimes() <= 0) {
        SimpleTip::ShowTip(TextManger::RemainTimesNotEnough);
        return;
    }
    ShowButtons(false, false);
    manager.SendGangStartDiceReq(UntilHidden(&DiceWindow::ThrowDiceDone), UntilHidden(&DiceWindow::OnLost));
}

void DiceWindow::ThrowDiceDone(GangStartDiceState result) {
    if (TellRefusal(result)) {
        AskForDice();
    } else {
        Shake(UserInfo::gangManger->gangDiceInfoModel.nums);
    }
}

void DiceWindow::OnFreeChangeBtnClick(GameObject*) {
    const int price = UserInfo::gangManger->GetGangDiceChangeThrowDiamond();
    if (price == 0) return PreChangeThrow();
    TipOption::Ask(Format(TextManger::ChangeThrowingByDiamond, price), [this, price] {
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
                                                     UntilHidden(&DiceWindow::OnLost));
}

// Sixes are kept and move to the front; the other dice are thrown again.
void DiceWindow::ChangeThrowDone(GangDiceChangeThrowState result, std::vector<int> newNums) {
    if (TellRefusal(result)) {
        AskForDice();
        return;
    }
    int kept = 0;
    for (Dice* dice : dices) {
        if (dice->num() == Dice::Sides) {
            dice->SlideTo(kept++);
        } else {
            dice->Hide();
        }
    }
    Shake(std::move(newNums));
}

void DiceWindow::OnOkBtnClick(GameObject*) {
    ShowButtons(false, false);
    UserInfo::gangManger->SendGangDiceCompleteReq(UntilHidden(&DiceWindow::DiceOkDone),
                                                  UntilHidden(&DiceWindow::OnLost));
}

void DiceWindow::DiceOkDone(GangDiceCompleteState result) {
    if (TellRefusal(result)) {
        AskForDice();
    } else {
        SimpleTip::ShowTip(TextManger::GangDiceCompleteSucc);
        OnShowDone();
    }
}

// --- Animation of a throw

void DiceWindow::Shake(std::vector<int> numbers) {
    m_falling = std::move(numbers);
    awardBg->SetActive(false);
    LookCloser(true);
    keeper->SetThrowing(true);
}

void DiceWindow::OnDiceAniComplete(BaseEventBody&) {
    const size_t falling = std::min(m_falling.size(), dices.size()), kept = dices.size() - falling;
    for (size_t i = 0; i < kept; ++i) dices[i]->Show(Dice::Sides);
    for (size_t i = 0; i < falling; ++i) {
        dices[kept + i]->Hide();
        dices[kept + i]->ShowWithAni(m_falling[i], static_cast<int>(i));
    }
    StartRoutine(EngineUtils::TimeCountDown(Dice::Flight * static_cast<float>(1 + falling), [this] { OnShowDone(); }),
                 "landing");
}

// --- The keeper of the dice game, an NPC who shakes the cup

void DiceKeeper::SetThrowing(bool value) {
    m_throwing = value;
    m_shaken = 0;
}

void DiceKeeper::OnAnimate() {
    constexpr float Shaking = 1;
    if (!m_throwing) return;
    m_shaken += Time::Delta();
    if (m_shaken < Shaking) return;
    m_throwing = false;
    OnDiceAniComplete();
}

void DiceKeeper::OnDiceAniComplete() {
    EventManager::DispatchSimpleEvent(CustomEventType::OnDiceAniComplete);
}

void DiceKeeper::Draw(Painter& painter) {
    const float now = Time::RealIdleTime();
    const float sway = m_throwing ? 5 * std::sin(now * 21) : 1.5f * std::sin(now);
    painter.Push({0, 0}, sway);
    Ink::DrawDisc(painter, {.sign = Ink::Gold}, 88, "庄");
    painter.Pop();
    const float turn = m_throwing ? 16 * std::sin(now * 27) : 0;
    painter.Push({m_throwing ? -150.0f : -190.0f, m_throwing ? -10 + 9 * std::sin(now * 24) : -74},
                 m_throwing ? -118 + turn : 0, glm::vec2(m_throwing ? 1.3f : 0.9f));
    DiceTable::PaintCup(painter);
    painter.Pop();
}

// --- The window's background and widgets

namespace {

void PaintBoard(Painter& painter) {
    Decor::DrawHangingBoard(painter, {0, 0}, {236, 116}, 270);
}

GameObject* BigButton(Layout& ui, const char* text, Style style, const char* name) {
    GameObject* button = ui.Button(text, 240, 84, style);
    button->Get<Button>()->label->fontSize = 34;
    button->name = name;
    return button;
}

}  // namespace

static const Template<DiceWindow> diceWindow("Prefabs/UI/DiceWindow", [](DiceWindow& window, Layout& ui) {
    ui.Screen();
    ui.Land();
    ui.At(0, 0, [&] {
        ui.Stack(Screen::Full, Screen::Full, [&] {
            window.table = ui.Here();
            const auto paint = [&](float x, float y, void (*call)(Painter&)) {
                ui.At(x, y, [&] {
                    auto* painting = ui.Add<Painting>(1, 1);
                    painting->paint = call;
                });
            };
            ui.At(0, 0, [&] {
                auto* hall = ui.Add<OpaqueBackground>(Screen::Full, Screen::Full);
                hall->paint = DiceTable::PaintHall;
                hall->isDark = true;
            });
            ui.At(0, 252, [&] { window.keeper = ui.Add<DiceKeeper>(176, 176); });
            paint(0, 0, DiceTable::PaintTable);
            paint(DiceTable::BowlPlace.x, DiceTable::BowlPlace.y, DiceTable::PaintBowl);
            for (int i = 0; i < Dice::Sides; ++i) {
                ui.At(DiceTable::BowlPlace.x, DiceTable::BowlPlace.y,
                      [&] { window.dices.push_back(ui.Add<Dice>(1, 1)); });
                window.dices.back()->index = i;
            }
        });
    });
    ui.At(0, 0, [&] {
        auto* corners = ui.Add<Painting>(1, 1);
        corners->paint = DiceTable::PaintDarkCorners;
        corners->SetAlpha(0);
        window.darkness = corners;
    });

    ui.At(0, 0, [&] {
        ui.Stack(1, 1, [&] {
            window.around = ui.Here();
            const auto board = [&](float x, const Layout::Build& build) {
                ui.At(x, 226, [&] {
                    ui.Stack(236, 116, [&] {
                        auto* ground = ui.Add<Painting>(236, 116);
                        ground->paint = PaintBoard;
                        ground->isDark = true;
                        build();
                    });
                });
            };
            const auto count = [&](float y, const char* caption) {
                Label* label = nullptr;
                ui.At(0, y, [&] {
                    ui.Row({.width = 196}, [&] {
                        ui.Text(caption, 23, Theme::OnDark);
                        ui.Space();
                        label = ui.Label(28, 60, Ink::Light);
                        label->alignment = Label::Alignment::Right;
                    });
                });
                return label;
            };
            board(-420, [&] {
                window.remainTimesLb = count(23, "剩余投掷");
                window.throwTimesLb = count(-23, "免费改投");
            });
            board(410, [&] {
                window.todayBest = ui.Here();
                ui.At(0, 36, [&] { ui.Text("今日最佳", 18, Theme::OnDark); });
                ui.At(0, -13, [&] {
                    window.todayBestLb = ui.Paragraph(22, 210, 62);
                    window.todayBestLb->color = Ink::Light;
                    window.todayBestLb->alignment = Label::Alignment::Middle;
                });
            });
            ui.At(-590, 212, [&] { ui.VerticalText("掷骰子", 50, Theme::OnDark); });
            constexpr float Right = 484;  // centre line beside the bowl
            ui.At(Right, -262, [&] { window.okBtn = BigButton(ui, "见好就收", Style::Jade, "okBtn"); });
            ui.At(-Right, -262, [&] { window.throwDiceBtn = BigButton(ui, "投掷", Style::Main, "throwDiceBtn"); });
            ui.At(-Right, -262, [&] { window.freeChangeBtn = BigButton(ui, "", Style::Main, "freeChangeBtn"); });
            window.isFree = ui.Glow(window.freeChangeBtn);
            ui.On(window.freeChangeBtn, 0, 12, [&] { ui.Text("改投", 34, Theme::OnDark); });
            ui.On(window.freeChangeBtn, 0, -24, [&] { window.changePrice = ui.Centred(20, 200, Ink::Light); });
            ui.At(Right, -140, [&] {
                ui.Lacquer({.width = 256, .height = 118, .align = Align::Middle, .across = Align::Middle}, [&] {
                    window.awardBg = ui.Here();
                    ui.Row({.gap = 0}, [&] {
                        window.awardList = ui.Repeat(3, [&](int) { return ui.Use<AwardObj>("Prefabs/UI/AwardObj"); });
                    });
                });
            });
            ui.At(0, -334,
                  [&] { window.awardLb = ui.Text("张飞越多，奖励越好：张飞魂石、帮派贡献等", 21, Theme::OnDark); });
            ui.AtEdge(Align::End, Align::Start, 594, 258,
                      [&] { window.GeneralRuleBtn = ui.Button("?", 40, 40, Style::Plain); });
        });
    });
    ui.Corner(window.closeBtn);
});
