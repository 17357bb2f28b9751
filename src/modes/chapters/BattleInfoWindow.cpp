/*
 * Shows a single campaign battle with its enemies, drops, stars and remaining attempts, and lets
 * the player fight it, sweep it or buy new attempts. curConfig is the battle on the screen and is
 * null while the window is hidden; curRecord is the player's record of it, null for battles that
 * can't be repeated. UpdateDisplay fetches the record anew and must do so before
 * ShowAttemptsAndStars, which computes what the buttons allow. Sweeps and purchases end in
 * UpdateDisplay again, so the numbers follow the player's new state. FightRequirements holds the
 * conditions that fights and sweeps share.
 */
#include "modes/chapters/BattleInfoWindow.h"

#include <algorithm>
#include <cmath>

#include "app/texts/IconData.h"
#include "app/texts/TextManger.h"
#include "app/ui/StarObj.h"
#include "app/ui/TipOption.h"
#include "app/ui/TipPool.h"
#include "battle/MonsterInfo.h"
#include "config/ConfigManager.h"
#include "config/battle/BattleConfig.h"
#include "config/items/ItemConfig.h"
#include "config/parameters/GameConfig.h"
#include "config/texts/TextConfig.h"
#include "modes/chapters/BattleRecordInfo.h"
#include "modes/chapters/FighterBriefSlot.h"
#include "modes/chapters/SwipeResultWindow.h"
#include "modes/chapters/scenery/Gate.h"
#include "net/Net.h"
#include "net/records/NetBattleRecord.h"
#include "platform/base/Format.h"
#include "platform/base/Log.h"
#include "player/Funds.h"
#include "player/LordInfo.h"
#include "player/Requirements.h"
#include "player/StrengthInfo.h"
#include "player/UserInfo.h"
#include "player/lineup/ZhenRongWindow.h"

static constexpr int SwipeTicketItemId = 311;

void BattleInfoWindow::Init() {
    OnClick(startBattleBtn, {this, &BattleInfoWindow::OnGoBattle});
    OnClick(buyAttemptsBtn, {this, &BattleInfoWindow::OnBuyCnt});
    OnClick(swipeOnceBtn, {this, [this] { TrySwipe(1); }});
    // The maximum is read at the click, so the button uses the latest value that
    // ShowAttemptsAndStars has computed.
    OnClick(swipeMultiBtn, {this, [this] { TrySwipe(curMaxSwipeTime); }});
    const ItemConfig* ticket = ConfigManager::itemData.GetConfigByID(SwipeTicketItemId);
    swipeTicketNameLb->text = (ticket ? ticket->name : "") + ":";
    swipeTicketIcon->name = std::to_string(SwipeTicketItemId);
    FullScreenWindow::Init();
}

void BattleInfoWindow::Show(const BattleConfig* config) {
    if (!config) return;
    // Has to be set before the window is shown, because UpdateDisplay does nothing without a
    // battle.
    curConfig = config;
    FullScreenWindow::Show();
    // A change of strength affects the possible sweeps and the start button, but not the enemies
    // or drops, so only that part is refreshed.
    Listen(CustomEventType::User_Strength_Change, &BattleInfoWindow::ShowAttemptsAndStars);
    NotifyGuides();
}

void BattleInfoWindow::Hide() {
    // Also cancels what is still pending: a confirmed question compares its battle with curConfig,
    // and UpdateDisplay returns at once when a late answer calls it.
    curConfig = nullptr;
    curRecord = nullptr;
    FullScreenWindow::Hide();
}

int BattleInfoWindow::SwipeTicketCount() const {
    return UserInfo::GetItemNum(SwipeTicketItemId);
}

// Returns null for a battle that can be won only once. A repeatable battle without a record gets
// one with 0 stars and the full number of daily attempts, which is then read back, so callers
// needn't handle a battle that was never fought.
static std::shared_ptr<BattleRecordInfo> GetOrAddRecord(const BattleConfig& battle) {
    if (!battle.canRepeat) return nullptr;
    if (!UserInfo::GetBattleRecordInfo(battle.typeID))
        UserInfo::UpdateBattleRecord(battle.typeID, 0, battle.dailyRepeatCnt);
    return UserInfo::GetBattleRecordInfo(battle.typeID);
}

void BattleInfoWindow::UpdateDisplay() {
    if (!curConfig) return;
    // Fetched anew at each update and not kept from the last one, so that a fight, a sweep or a
    // purchase shows up here.
    curRecord = GetOrAddRecord(*curConfig);
    const bool isNight = curConfig->battleType == BattleType::EliteBattle;
    // Battles of the same chapter share a seed for their landscape.
    land->seed = curConfig->chapterID;
    land->isNight = gate->isNight = isNight;
    sunDisc->color = isNight ? Color::Bytes(252, 232, 184) : Color::Bytes(240, 128, 84);
    gate->signText = curConfig->name;
    descLb->text = curConfig->desc;
    strengthCost->Show(IconData::StrengthIcon, curConfig->strengthCost);
    ShowAttemptsAndStars();
    ShowEnemies();

    const std::vector<int>& drops = curConfig->dropItemList;
    // The template builds five slots. A battle with more drops than that is reported in the log,
    // and the slots aren't filled.
    if (drops.size() > dropItemList.size()) {
        Log::Error("奖励物品栏位不足！");
    } else {
        ShowRows(dropItemList, drops,
                 [](BattleAwardItem& item, int id) { item.Show(ConfigManager::itemData.GetConfigByID(id)); });
    }
}

// Shows stars and attempts, and enables the sweep buttons.
void BattleInfoWindow::ShowAttemptsAndStars() {
    // Without a daily limit this value has no effect on the minimum below, which contains
    // MaxSwipeTime anyway.
    int attempts = MaxSwipeTime;
    const bool hasAttemptLimit = curRecord && curRecord->HasAttemptLimit();
    if (hasAttemptLimit) {
        attempts = curRecord->leftCnt;
        leftCntLb->text = std::to_string(attempts) + "/" + std::to_string(curConfig->dailyRepeatCnt);
    }
    starObj->gameObject->SetActive(curRecord != nullptr);
    if (curRecord) starObj->ShowCurStar(curRecord->curStar);
    attemptsObj->SetActive(hasAttemptLimit);
    // New attempts can be bought only once the old ones are used up.
    buyAttemptsBtn->SetActive(hasAttemptLimit && attempts == 0);
    // Sweeping is offered only for a battle that was won with all stars.
    swipePanel->SetActive(curRecord && curRecord->curStar == BattleRecordInfo::MaxStar);

    // The price is at least 1 here because it's used as a divisor below.
    const int tickets = SwipeTicketCount(), price = std::max(GameGlobalConfig::PerSaoDangJuanCost(), 1);
    // The largest number of sweeps that the cap, strength, attempts and payment all permit. With
    // 50 strength at 6 for each sweep, 5 attempts, 3 tickets, and 40 diamonds at a price of 10,
    // the limits are 8, 5 and max(3, 4) = 4, so the result is 4 unless the cap is lower. Tickets
    // and diamonds aren't added up, since TrySwipe pays for all sweeps with one or the other.
    curMaxSwipeTime = std::min({MaxSwipeTime, UserInfo::strength->curStrength() / std::max(1, curConfig->strengthCost),
                                attempts, std::max(tickets, UserInfo::diamondNum() / price)});
    swipeTicketCntLb->text = std::to_string(tickets);
    swipeMultiBtnLb->text = Format(TextManger::SwipeTime, curMaxSwipeTime);
    // Both buttons depend on the same value: if not even one sweep is possible, neither is ready.
    for (GameObject* button : {swipeOnceBtn, swipeMultiBtn}) button->Get<Button>()->SetReady(curMaxSwipeTime > 0);
    // Uses the same conditions as OnGoBattle, so the button's look agrees with what a click does.
    startBattleBtn->Get<Button>()->SetReady(FightRequirements(1).AreMet());
}

void BattleInfoWindow::ShowEnemies() {
    enemyLordSlot->Init(MonsterInfo::GetMonsterInfo(curConfig->bossID));
    const std::vector<int>& enemies = curConfig->fighterIDList;
    // Without enough slots the row stays as it is. This also keeps the index in the loop below
    // within enemySlotList.
    if (enemies.size() > enemySlotList.size()) return;
    ShowRows(enemySlotList, enemies,
             [](FighterBriefSlot& slot, int id) { slot.Init(MonsterInfo::GetMonsterInfo(id)); });
    // The enemies' pieces stand in an arc in front of their leader.
    const float middle = (static_cast<float>(enemies.size()) - 1) / 2;
    for (size_t i = 0; i < enemies.size(); ++i) {
        // The distance from the middle in columns: -2 to 2 for five enemies, and -0.5 and 0.5 for
        // two, so the row is centred for even numbers too.
        const float columnOffset = static_cast<float>(i) - middle;
        GameObject* slotObj = enemySlotList[i]->gameObject->Parent();
        // The outer pieces stand higher than the middle one. For five enemies x goes from -511 to
        // 81 in steps of 148, and y is -204, -228, -236, -228 and -204.
        slotObj->localPosition = {-215 + 148 * columnOffset, -236 + 8 * columnOffset * columnOffset, 0};
    }
}

// For a number of fights or sweeps.
Requirements BattleInfoWindow::FightRequirements(int times) const {
    // Gathers the conditions without testing them, so the same set serves both to enable a button
    // and to check a click. Level and attempts come before strength.
    const int lordLevel = UserInfo::lordInfo->level;
    // Copies both levels, since the message may be shown after this method has returned and its
    // locals are gone.
    const auto showRequiredLevel = [lordLevel, requiredLevel = curConfig->lvRequire] {
        MessageBox::ShowMessage(Format("{0}{1}/{2})", TextManger::LordLvRequire, lordLevel, requiredLevel),
                                TextManger::GetTextByType(TextConfigType::NotEnoughLordLv), false, nullptr);
    };
    // A battle without a record has no count of attempts to run out of. When this is false,
    // curRecord is therefore set, and the rule below may read leftBuyCnt from it.
    const bool hasAttempts = !curRecord || curRecord->HasAttemptsLeft(times);
    return Requirements()
        .Rule(lordLevel >= curConfig->lvRequire, showRequiredLevel)
        .Rule(hasAttempts || curRecord->leftBuyCnt > 0, TextManger::NotEnoughBattleCnt)
        .Strength(times * curConfig->strengthCost)
        .Purchase(hasAttempts, TextManger::NotEnoughBattleCnt);
}

void BattleInfoWindow::OnGoBattle() {
    if (curConfig && FightRequirements(1).Check()) ZhenRongWindow::Show(curConfig);  // replaces this window
}

void BattleInfoWindow::TrySwipe(int times) {
    // times is 0 when the button for several sweeps is clicked while curMaxSwipeTime allows none.
    if (!curConfig || times <= 0 || !FightRequirements(times).Check()) return;
    // Tickets are used only if they cover all sweeps. With 3 tickets and 5 sweeps at a price of
    // 10, the player is asked for 50 diamonds and the request names no tickets.
    if (SwipeTicketCount() >= times) {
        SendSwipeRequest(times, {SwipeTicketItemId, times});
    } else {
        const int cost = GameGlobalConfig::PerSaoDangJuanCost() * times;  // diamonds for all sweeps together
        const auto confirmed = [this, battle = curConfig, cost, times] {
            // The player may have closed the window or gone to another battle before answering. If
            // the battle is still the same, curConfig is also not null, which SendSwipeRequest
            // relies on. Diamonds are checked only now because their number may have changed too.
            if (battle == curConfig && CheckFunds(CurrencyType::Diamond, cost)) SendSwipeRequest(times, {});
        };
        TipOption::Ask(Format(TextManger::NotEnoughSaoDangJuan, cost, times), confirmed);
    }
}

void BattleInfoWindow::SendSwipeRequest(int times, NetItemInfo cost) {
    SwipeResultWindow::Sweep(*curConfig, times, cost, {this, &BattleInfoWindow::UpdateDisplay});
}

void BattleInfoWindow::OnBuyCnt() {
    if (!curRecord) return;
    // Strength is checked before the purchase, so that nobody pays for an attempt and then lacks
    // the strength to use it.
    const bool canFightAgain = Requirements()
                                   .Rule(curRecord->leftBuyCnt > 0, TextManger::NotEnoughResetTimes)
                                   .Strength(curConfig->strengthCost)
                                   .Check();
    if (!canFightAgain) return;
    const std::string question = Format(TextManger::BuyBattleCnt, curRecord->buyCostDiamond) + "\n" +
                                 Format(TextManger::TodayBuyCnt, curRecord->leftBuyCnt);
    // Ignores the answer if another battle or none is on the screen by then, as in TrySwipe.
    TipOption::Ask(question, [this, battle = curConfig] {
        if (battle == curConfig) SendBuyAttemptsRequest();
    });
}

void BattleInfoWindow::SendBuyAttemptsRequest() {
    // Checked again because time has passed since the question. The price comes from the current
    // record, which an update may have replaced meanwhile.
    if (!curRecord || !CheckFunds(CurrencyType::Diamond, curRecord->buyCostDiamond)) return;
    Net::Send(ActionType::PveBattleBuyCnt, {this, &BattleInfoWindow::UpdateDisplay},
              ActionParam().Short("battleConfigId", curConfig->typeID));
}

static const Template<BattleInfoWindow> battleInfoWindow("Prefabs/UI/BattleInfoWindow", [](BattleInfoWindow& window,
                                                                                           Layout& ui) {
    ui.FullScreen(window, [&] {
        window.land = ui.Land(Land::Kind::Peaks);
        ui.At(-215, 176, [&] { window.sunDisc = ui.Sprite(290, 290, Skin::Sun); });
        ui.At(-215, 70, [&] { window.gate = ui.Add<Gate>(500, 300); });
        window.gate->isCityGate = window.gate->isNextBattle = true;
        window.enemyLordSlot = FighterBriefSlot::Build(ui, {-215, -30}, 200);
        // The five slots start at the same spot; ShowEnemies spreads out the ones it needs.
        for (int i = 0; i < 5; ++i) window.enemySlotList.push_back(FighterBriefSlot::Build(ui, {-215, -236}, 112));

        ui.Pin(
            Align::End, Align::End,
            [&] {
                ui.Background(Skin::Paper, {.width = 424, .gap = 12, .padding = 26}, [&] {
                    ClickListener::Of(ui.Here());
                    window.descLb = ui.Paragraph(20, 372, 54);
                    ui.Row({.width = 372, .align = Align::Between}, [&] {
                        window.starObj = StarObj::BuildRow(ui, BattleRecordInfo::MaxStar, 46, Skin::GoldStar);
                        ui.Row({.gap = 8}, [&] {
                            window.attemptsObj = ui.Here();
                            ui.Text("今日次数", 18, Theme::SecondaryText);
                            window.leftCntLb = ui.Label(26, 46);
                            window.buyAttemptsBtn = ui.Button("重置", 84, 46, Style::Jade);
                        });
                    });
                    ui.Line();
                    ui.Text("可能掉落", 18, Theme::SecondaryText);
                    window.dropTable = ui.Table(0, {.gap = 10}, [&] {
                        window.dropItemList =
                            ui.Repeat(5, [&](int) { return ui.Use<BattleAwardItem>("Prefabs/UI/BattleAwardItem"); });
                    });
                    ui.Field({.width = 372, .gap = 10}, [&] {
                        // The panel holds the tickets and both sweep buttons, so
                        // ShowAttemptsAndStars can hide them together.
                        window.swipePanel = ui.Here();
                        ui.Row({.gap = 8}, [&] {
                            window.swipeTicketIcon = ui.Sprite(32, 32);
                            window.swipeTicketNameLb = ui.Label(19, 84);
                            window.swipeTicketCntLb = ui.Label(21, 90);
                        });
                        ui.Row({.gap = 12}, [&] {
                            window.swipeOnceBtn = ui.Button(Format(TextManger::SwipeTime, 1), 168, 54, Style::Dark);
                            // Has no caption yet, since the number of sweeps is known only once a
                            // battle is shown. ShowAttemptsAndStars writes it through the label
                            // found below.
                            window.swipeMultiBtn = ui.Button("", 168, 54, Style::Dark);
                            window.swipeMultiBtnLb = window.swipeMultiBtn->FindInSubtree<Label>();
                        });
                    });
                    window.startBattleBtn = ui.Button("布阵出战", 372, 84);
                    window.startBattleBtn->name = "BattleInfoGoBtn";
                    ui.InFrontOf(window.startBattleBtn, 128, 0, [&] {
                        ui.Background(Skin::Note, {.height = 42, .padding = 7},
                                      [&] { window.strengthCost = ui.Amount(26, 22); });
                    });
                });
            },
            24);
        ui.CornerButtons(window.closeBtn);
        ui.At(0, 0, [&] {  // above everything else
            window.enemyLordSlot->toolTip =
                ui.IgnoreLayout(ui.Use<FighterInfoToolTip>("Prefabs/UI/FighterInfoToolTip"));
        });
        // The enemies share the leader's tooltip, so there is a single one for all slots.
        for (FighterBriefSlot* slot : window.enemySlotList) slot->toolTip = window.enemyLordSlot->toolTip;
    });
});
