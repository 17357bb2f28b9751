/*
 * Shows one mine, keeps its times running, and carries out what the player may do there. The data
 * come from a shared MineInfo: a reply changes it, its listeners call UpdateDisplay, and a routine
 * updates the times between replies. A fight passes through a chain of steps: prepare the fight,
 * show the enemy's lineup, load the attack lineup and its cast plan, open the editor, request the
 * start, and change the scene. Those steps share m_mine and curFightType. Init has to run first,
 * because the later steps use m_cityWindow without a null check.
 */
#include "modes/mine/MineDetailWindow.h"

#include "app/EngineUtils.h"
#include "app/texts/IconData.h"
#include "app/texts/TextManger.h"
#include "app/ui/RewardView.h"
#include "app/ui/TipPool.h"
#include "city/MainCityManager.h"
#include "config/ConfigManager.h"
#include "config/economy/VipConfig.h"
#include "config/modes/MineConfig.h"
#include "config/parameters/GameConfig.h"
#include "config/texts/TextConfig.h"
#include "game/GameManager.h"
#include "login/payment/ChargeMgr.h"
#include "modes/arena/EnemyZhenRongWindow.h"
#include "modes/mine/MineCityWindow.h"
#include "modes/mine/MineDefenceZhenrongView.h"
#include "modes/mine/MineInfo.h"
#include "modes/mine/MineOccupyedWindow.h"
#include "modes/mine/MineRoom.h"
#include "modes/mine/MineWorldInfo.h"
#include "modes/mine/scenery/Rock.h"
#include "net/ActionGeneralTranslate.h"
#include "net/Net.h"
#include "platform/base/Format.h"
#include "platform/base/Numbers.h"
#include "player/LordInfo.h"
#include "player/Requirements.h"
#include "player/StrengthInfo.h"
#include "player/UserInfo.h"
#include "player/lineup/ZhenRongView.h"

static constexpr const char* NothingToRob = "矿里暂时没有可洗劫的产出";
static constexpr int MinRefreshSeconds = 10;  // minimum seconds between two refreshes of the mine's details

// Both the prices on the buttons and the stamina check in PrepareMineFight come from here, so they
// can't differ. A type other than Rob costs as much as occupying.
static int StrengthCostOf(MineFightType type) {
    return ConfigManager::gameConfig.GetIntByType(type == MineFightType::Rob ? GameParamType::RobStrengthCost
                                                                             : GameParamType::OccupyStrengthCost);
}

void MineDetailWindow::Init(MineCityWindow& city) {
    m_cityWindow = &city;
    OnClick(occupyBtn, {this, &MineDetailWindow::OnOccupyBtn});
    OnClick(robBtn, {this, &MineDetailWindow::OnRobBtn});
    OnClick(setZhenrongBtn, {this, &MineDetailWindow::OnSetZhenrongBtn});
    OnClick(getExtraRewardBtn, {this, &MineDetailWindow::OnGetExtraBtn});
    // Connects the enemy lineup window, which OnFightPrepared opens, with the next step of the
    // fight.
    city.enemyZhenRongWindow->onAction = [this] { OnConfirmFight(); };
    FullScreenWindow::Init();
}

// The window redraws itself whenever a reply changes the mine.
void MineDetailWindow::Show(const std::shared_ptr<MineInfo>& mine) {
    const Handler<> onChange{this, &MineDetailWindow::UpdateDisplay};
    // m_mine is still set after Hide, and the window can be given another mine while it is open.
    // The listener is therefore taken off the former mine first, or changes there would redraw
    // this window.
    if (m_mine) m_mine->RemoveListener(onChange);
    m_mine = mine;
    m_mine->AddListener(onChange);
    FullScreenWindow::Show();
}

// Needs no handler, since the reply reaches UpdateDisplay through the listener. It is also the
// failure handler of the extra reward request, which may be called after the window was closed;
// hence the check.
void MineDetailWindow::RequestData() {
    if (IsShown()) m_mine->GetDetailInfo(nullptr);
}

void MineDetailWindow::Hide() {
    // Hide can come before the first Show, when there is no mine yet. The pair of object and
    // method must be the same as in Show for the listener to be found.
    if (m_mine) m_mine->RemoveListener({this, &MineDetailWindow::UpdateDisplay});
    // The routine has no end of its own, and it also sends requests for details.
    StopRoutines("UpdateTimesEachSecond");
    FullScreenWindow::Hide();
}

// --- Updating the widgets

void MineDetailWindow::UpdateDisplay() {
    // The title and the yield are read from the config, so a mine of an unknown type leaves the
    // widgets as they are and starts no countdown.
    if (!m_mine || !m_mine->config) return;
    const MineInfo& mine = *m_mine;
    const bool isOccupied = mine.ownerType != MineOwnerType::Empty, isOwn = mine.ownerType == MineOwnerType::Self;
    room->Show(mine);
    titleLb->text = TextManger::GetMineTitle(mine.config->type);
    output->Show(std::to_string(mine.config->outPutTypeId), mine.config->outPutPerHour);
    ownerLb->text = isOccupied ? mine.ownerNick : TextManger::EmptyMine;
    // These two rows depend on the owner alone and are switched here. The two protection rows can
    // expire while the window is open, so ShowTimes switches them.
    occupyTimeLine.row->SetActive(isOccupied);
    rewardTimeLine.row->SetActive(isOccupied);
    robRewardObj->SetActive(mine.canRob);
    if (mine.canRob) robItem->Show(std::to_string(mine.robItem.typeID), mine.robItem.num);
    extraReward->SetActive(isOwn && mine.AnyExtraAward());
    if (mine.AnyExtraAward()) {
        // There is room for one extra reward, so the first is shown. front() relies on the check
        // above, as the list may be empty.
        const RewardItemInfo& extra = mine.extraReward.front();
        extraRewardAmount->Show(std::to_string(extra.typeId), extra.rewardNum);
    }
    occupyCost->Show(IconData::StrengthIcon, StrengthCostOf(MineFightType::Occupy));
    robCost->Show(IconData::StrengthIcon, StrengthCostOf(MineFightType::Rob));
    // A free mine can be occupied, an enemy's mine can be occupied or robbed, and the player's own
    // mine can be given defenders.
    occupyBtnWithCost->SetActive(!isOwn);
    robBtnWithCost->SetActive(mine.ownerType == MineOwnerType::Enemy);
    setZhenrongBtn->SetActive(isOwn);

    // The next refresh is due when the next yield is. With recordTime 1000 and 300 seconds left
    // this gives 1300. If no time is left it gives 1010, so that a reply without a remaining time
    // doesn't cause another request at once.
    const double wait = mine.leftRewardTime > 0 ? mine.leftRewardTime : MinRefreshSeconds;
    m_nextDetailRequestTime = Truncate(mine.recordTime + wait);
    // UpdateDisplay runs after every change of the mine. Without this stop, each run would leave
    // one more loop behind.
    StopRoutines("UpdateTimesEachSecond");
    StartRoutine(UpdateTimesEachSecond(), "UpdateTimesEachSecond");
}

// Draws before it waits, so that new details don't leave old times on screen for a second. It runs
// until StopRoutines ends it by its name.
Routine MineDetailWindow::UpdateTimesEachSecond() {
    for (;;) {
        ShowTimes();
        co_await Seconds(1);
    }
}

void MineDetailWindow::ShowTimes() {
    const MineInfo& mine = *m_mine;
    // A free mine has no times to show. Returning here also skips the refresh below, so its
    // details aren't requested periodically.
    if (mine.ownerType == MineOwnerType::Empty) {
        occupyProtectionLine.row->SetActive(false);
        robProtectionLine.row->SetActive(false);
        return;
    }
    occupyTimeLine.text->text = EngineUtils::FormatTimeToHour(mine.SecondsOccupied());
    rewardTimeLine.text->text =
        EngineUtils::FormatTimeToHour(EngineUtils::GetLeftTime(mine.leftRewardTime, mine.recordTime));
    // Both protections follow the same rule, so one loop handles them as pairs of row and
    // duration.
    for (const auto& [line, seconds] :
         {std::pair(&occupyProtectionLine, mine.occupyProtectTime), {&robProtectionLine, mine.robProtectTime}}) {
        // Protection is shown for an enemy's mine only. In the player's own mine the value becomes
        // 0, which hides the row.
        const int left =
            mine.ownerType == MineOwnerType::Enemy ? EngineUtils::GetLeftTime(seconds, mine.recordTime) : 0;
        line->row->SetActive(left > 0);
        line->text->text = EngineUtils::FormatTimeToMinute(left);
    }
    const int now = EngineUtils::GetTimeNow();
    if (now <= m_nextDetailRequestTime) return;  // the server may still be in the last second
    // Moves the deadline before the reply is there, or a request would go out every second until
    // it came. With a deadline of 1300 the request is sent at 1301 and the deadline becomes 1311.
    // A reply then sets a new one in UpdateDisplay; without a reply, the next attempt follows at
    // 1312.
    m_nextDetailRequestTime = now + MinRefreshSeconds;
    // Sent without the loading display, as the player didn't ask for this refresh.
    m_mine->GetDetailInfo(nullptr, false);
}

// --- Actions in the player's own mine

void MineDetailWindow::OnSetZhenrongBtn() {
    m_cityWindow->EditDefence(m_mine);
}

void MineDetailWindow::OnGetExtraBtn() {
    if (!m_mine->AnyExtraAward()) return;
    // If the claim fails, the details are loaded again, so that the window shows whether there is
    // still something to claim.
    m_mine->GetExtraAward_Dravik(UntilHidden(&MineDetailWindow::OnExtraAwardClaimed),
                                 {this, &MineDetailWindow::RequestData});
}

void MineDetailWindow::OnExtraAwardClaimed(ActionResult* result) {
    // Lists what the server's reply says was granted, not the extra reward stored in the mine.
    MainCityManager::Open<RewardView>(TextManger::GetExtraAward, result->List<NetChangeItemInfo>("awardList"));
}

// --- Actions in other mines

void MineDetailWindow::OnOccupyBtn() {
    // This check uses the last known details and saves a needless request. The server decides
    // again, and OnFightPrepared handles its answer.
    if (m_mine->CanOccupy()) {
        PrepareMineFight(MineFightType::Occupy);
    } else {
        SimpleTip::ShowTip(TextManger::CantOccupy);
    }
}

void MineDetailWindow::OnRobBtn() {
    if (m_mine->CanRob()) {
        PrepareMineFight(MineFightType::Rob);
    } else {
        // Protection gets its own message because it passes with time. The other text covers the
        // remaining reasons, such as a mine with nothing to rob.
        SimpleTip::ShowTip(m_mine->IsProtectedFromRobbery() ? TextManger::MineProtect : TextManger::CantRob);
    }
}

static int MaxOwnMines() {
    const VipConfig* vip = ConfigManager::vipConfig.GetConfigByID(UserInfo::chargeMgr->VipLv);
    // A VIP level that isn't in the table counts as a limit of 0 mines.
    return vip ? vip->mineCnt : 0;
}

void MineDetailWindow::PrepareMineFight(MineFightType type) {
    // Kept in a member because the later steps are called by replies and other windows, which
    // don't pass the type on. It also selects the texts for a refusal.
    curFightType = type;
    // The number of the player's mines may have changed since the mine world was opened.
    if (!UserInfo::strength->Enough(StrengthCostOf(type)))
        return MineWorldInfo::Instance().GetUserMineBrief(UntilHidden(&MineDetailWindow::OfferStamina));
    // The window waits for this reply only while it is open, so closing it ends the chain before a
    // fight is shown.
    Net::Send(ActionType::MinePrepareFight, UntilHidden(&MineDetailWindow::OnFightPrepared),
              ActionParam().Short("type", static_cast<int>(type)).Int("mId", m_mine->id));
}

// Called if the player lacks stamina. Names the reasons first for which he couldn't fight with stamina either.
void MineDetailWindow::OfferStamina() {
    const int maxMines = MaxOwnMines();
    // The rules are tested in the order in which they are listed. The limit on the number of mines
    // doesn't apply to robbing, because a robbed mine isn't added to the player's own.
    Requirements()
        .Rule(m_cityWindow->City().LvEnough(UserInfo::lordInfo->level), "主公等级过高,无法攻打该城市的矿产！")
        .Rule(curFightType == MineFightType::Rob || MineWorldInfo::Instance().ownMineCount < maxMines,
              Format(TextManger::OccupyFull, maxMines))
        .Purchase(false, [] { MessageBox::ShowTypeMessage(TextConfigType::NotEnoughStrength); })
        .Check();
}

// The server's answer decides how the fight goes on: the mine is taken at once, the defenders are
// shown first, or the player is told why there is no fight.
void MineDetailWindow::OnFightPrepared(ActionResult* result) {
    switch (result->Get<PrepareMineFightResult>("status")) {
        case PrepareMineFightResult::DirectSuccess: OnMineOccupied(); break;
        case PrepareMineFightResult::NeedFight:
            // The chain pauses here until the enemy lineup window calls its onAction, which leads
            // to OnConfirmFight.
            m_cityWindow->enemyZhenRongWindow->Show(result->Record<NetPlayerZhenInfo>("mineCurDefenceInfo"));
            break;
        case PrepareMineFightResult::Fail:
            // For a failed robbery, canRob from the last details selects the text: if it is false,
            // there was nothing to rob; otherwise the general failure is reported.
            SimpleTip::ShowTip(curFightType == MineFightType::Occupy ? TextManger::OccupyFail
                               : m_mine->canRob                      ? TextManger::RobFail
                                                                     : NothingToRob);
            break;
        case PrepareMineFightResult::MineFull: SimpleTip::ShowTip(Format(TextManger::OccupyFull, MaxOwnMines())); break;
        default: SimpleTip::ShowTip(TextManger::DataError); break;
    }
}

// Called when the player has occupied a free mine, without a fight.
void MineDetailWindow::OnMineOccupied() {
    // Also reached from OnFightRefused, if the mine has become free between preparing and starting
    // the fight.
    m_cityWindow->occupyedWindow->Show(m_mine);
    Hide();
}

// The editor needs both the lineup and the cast plan, so they are loaded one after the other.
// Closing the window in between ends the chain.
void MineDetailWindow::OnConfirmFight() {
    MineWorldInfo::Instance().GetMineAttackZhenRong(UntilHidden(&MineDetailWindow::OnAttackZhenRongLoaded));
}

void MineDetailWindow::OnAttackZhenRongLoaded() {
    MineWorldInfo::Instance().GetMineAttackStrategy(UntilHidden(&MineDetailWindow::OpenLineupEditor));
}

void MineDetailWindow::OpenLineupEditor() {
    auto* editor = MainCityManager::Window<ZhenRongView>();
    if (!editor) return;
    // The editor calls this after OpenLineupEditor has returned, so it captures the editor pointer
    // by value. The reply is tied to the current editing, and `then` is passed on to
    // ShowStrategyResult together with the status.
    const auto save = [editor](const ZhenRongView::Strategy& plan, const Handler<>& then) {
        MineWorldInfo::Instance().SaveAttackStrategy(plan, {editor->EditingLifetime(), [then](StandardStatus status) {
                                                                ZhenRongView::ShowStrategyResult(status, then);
                                                            }});
    };
    const MineWorldInfo& world = MineWorldInfo::Instance();
    MainCityManager::ChangeWindowToPanel(editor, nullptr);
    // The editor receives the attack lineup held by MineWorldInfo. OnStartMineFight reads the
    // lineup from there again when it builds the request; the editor doesn't pass one to it.
    editor->ShowWithStrategy(world.MineAttackStrategy, world.MineAttackZhenRong, {editor, save},
                             {this, &MineDetailWindow::OnStartMineFight}, nullptr, false);
}

// Requests the fight. After the server's reply it starts even if the player has closed this window.
void MineDetailWindow::OnStartMineFight() {
    // A refusal matters only while this window is open, unlike a start. The handler that hides the
    // editor is made now, when the request is sent, and OnFightRefused decides whether to call it.
    const Handler<ActionResult*> onFightRefused =
        UntilHidden(&MineDetailWindow::OnFightRefused, MainCityManager::Window<ZhenRongView>()->HideLater());
    // Type and mine are copied, because the window may already show another mine when the reply
    // arrives.
    const auto onReply = [type = curFightType, mine = m_mine, onFightRefused](ActionResult* result) {
        if (result->Get<MineFightStatus>("status") != MineFightStatus::Start) return onFightRefused(result);
        // The reply may come after the main city has gone. The scene must not be changed from here
        // then.
        if (!MainCityManager::Instance()) return;
        GameManager& manager = *GameManager::m_instance;
        // GoScene receives only names, so the battle's data are put into GameManager before the
        // change.
        manager.arenaBattleInfo = result->Get<std::shared_ptr<ArenaBattleInfo>>("battleInfo");
        manager.mineBattleMine = mine;
        manager.mineFightType = type;
        manager.GoScene("MineBattle", "MineBg");
    };
    // Tied to the window object and not to its being open, so that an accepted fight still starts
    // after closing.
    Net::Send(ActionType::MineStartFight, {this, onReply},
              ActionGeneralTranslate::PushZhenInfoIntoParam(MineWorldInfo::Instance().MineAttackZhenRong.get())
                  .Short("type", static_cast<int>(curFightType))
                  .Int("mId", m_mine->id));
}

// Closes the lineup editor if the mine can't be attacked any more, so that the player sees how it has changed.
void MineDetailWindow::OnFightRefused(ActionResult* result, const Handler<>& hideEditor) {
    const auto status = result->Get<MineFightStatus>("status");
    // Lack of stamina and a busy mine can both pass, so the editor stays open with the chosen
    // lineup. Every other status closes it.
    const bool canTryAgain = status == MineFightStatus::NotEnoughStrength || status == MineFightStatus::Busy;
    if (!canTryAgain) hideEditor();
    switch (status) {
        case MineFightStatus::NotEnoughStrength: MessageBox::ShowTypeMessage(TextConfigType::NotEnoughStrength); break;
        case MineFightStatus::OnProtect: SimpleTip::ShowTip(TextManger::MineProtect); break;
        case MineFightStatus::Busy: SimpleTip::ShowTip(TextManger::MineBusy); break;
        // The mine had become free, so it was occupied without a fight and the result is the same
        // as for DirectSuccess.
        case MineFightStatus::IsEmptyDirectOccupy: OnMineOccupied(); break;
        case MineFightStatus::IsEmptyCantRob: SimpleTip::ShowTip(NothingToRob); break;
        default: SimpleTip::ShowTip(TextManger::DataError); break;
    }
}

// --- Widget template of this window

static MineDetailWindow::InfoLine BuildInfoLine(Layout& ui, const char* caption) {
    // The row is the return value of Row, while the label is created inside it. The lambda
    // therefore writes the label into `line` by reference.
    MineDetailWindow::InfoLine line;
    line.row = ui.Row({.width = 290, .align = Align::Between}, [&] {
        ui.Text(caption, 20, Color::Bytes(206, 188, 160));
        line.text = ui.Label(20, Theme::TextOnDark);
        line.text->alignment = Label::Alignment::Right;
    });
    return line;
}

// Returns the row, so that caption and amount can be hidden together, and hands out the amount
// through the reference.
static GameObject* BuildAmountLine(Layout& ui, const char* caption, Amount*& amount) {
    return ui.Row({.width = 290, .align = Align::Between}, [&] {
        ui.Text(caption, 20, Color::Bytes(206, 188, 160));
        amount = ui.Amount(30, 22);
    });
}

// Returns the column around button and price, which UpdateDisplay hides as a whole. The button
// itself is handed out separately, because Init attaches the click to it.
static GameObject* BuildFightButton(Layout& ui, const char* name, const char* text, Style style, GameObject*& button,
                                    Amount*& cost) {
    return ui.Column({.gap = 6, .crossAlign = Align::Middle}, [&] {
        button = ui.Button(text, 158, 70, style);
        button->name = name;
        ui.Background(Skin::Note, {.padding = 5}, [&] { cost = ui.Amount(24, 18); });
    });
}

// Builds the widgets and fills the window's pointers, which Init and UpdateDisplay use without
// checking them.
static const Template<MineDetailWindow> mineDetailWindow("Prefabs/UI/MineDetailWindow", [](MineDetailWindow& window,
                                                                                           Layout& ui) {
    ui.FullScreen(window, [&] {
        ui.At(0, 0, [&] { ui.Add<DeepRock>(Screen::Full, Screen::Full); });
        ui.At(-186, -10, [&] { window.room = MineRoom::Make(ui, 720); });
        ui.At(-186, 294, [&] { window.titleLb = ui.CenteredLabel(50, 500, Color::Bytes(250, 226, 168)); });
        ui.At(410, 60, [&] {
            ui.Lacquer({.width = 340, .gap = 12, .padding = 24}, [&] {
                ui.Row({.width = 290, .align = Align::Between}, [&] {
                    ui.Text("每小时产出", 22, Color::Bytes(206, 188, 160));
                    window.output = ui.Amount(44, 36);
                });
                ui.Line();
                // Only the label is kept, since this row is visible for every mine; a free one
                // shows a text in place of the owner.
                const auto owner = BuildInfoLine(ui, "驻守");
                window.ownerLb = owner.text;
                window.occupyTimeLine = BuildInfoLine(ui, "已占领");
                window.rewardTimeLine = BuildInfoLine(ui, "下次产出");
                window.occupyProtectionLine = BuildInfoLine(ui, "攻占保护");
                window.robProtectionLine = BuildInfoLine(ui, "洗劫保护");
                window.robRewardObj = BuildAmountLine(ui, "可洗劫", window.robItem);
                window.extraReward = ui.Row({.width = 290, .align = Align::Between}, [&] {
                    window.extraRewardAmount = ui.Amount(38, 24);
                    window.getExtraRewardBtn = ui.Button("领取", 120, 46);
                });
            });
        });
        ui.At(410, -250, [&] {
            // The fight buttons and the defence button share one place. They never appear
            // together, because UpdateDisplay shows the latter only in the player's own mine and
            // the former only elsewhere.
            ui.Stack(340, 120, [&] {
                ui.Row({.gap = 18}, [&] {
                    window.occupyBtnWithCost = BuildFightButton(ui, "mineOccupyBtn", "攻 占", Style::Main,
                                                                window.occupyBtn, window.occupyCost);
                    window.robBtnWithCost =
                        BuildFightButton(ui, "mineRobBtn", "洗 劫", Style::Dark, window.robBtn, window.robCost);
                });
                window.setZhenrongBtn = ui.Button("派将驻守", 240, 70);
            });
        });
        ui.CornerButtons(window.closeBtn);
    });
});
