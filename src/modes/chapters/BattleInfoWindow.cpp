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
#include "modes/chapters/Gate.h"
#include "modes/chapters/SwipeResultWindow.h"
#include "net/Net.h"
#include "net/records/NetBattleRecord.h"
#include "platform/base/Format.h"
#include "platform/base/Log.h"
#include "player/Funds.h"
#include "player/LordInfo.h"
#include "player/StrengthInfo.h"
#include "player/UserInfo.h"
#include "player/lineup/ZhenRongWindow.h"

static constexpr int SwipeTicket = 311;

void BattleInfoWindow::Init() {
    OnClick(goBtn, {this, &BattleInfoWindow::OnGoBattle});
    OnClick(buyCntBtn, {this, &BattleInfoWindow::OnBuyCnt});
    OnClick(swipeOnceBtn, {this, [this](GameObject*) { OnSwipe(1); }});
    OnClick(swipeMultiBtn, {this, [this](GameObject*) { OnSwipe(curMaxSwipeTime); }});
    const ItemConfig* ticket = ConfigManager::itemData.GetConfigByID(SwipeTicket);
    swipeItemLb->text = (ticket ? ticket->name : "") + ":";
    swipeItemIcon->name = std::to_string(SwipeTicket);
    FullScreenWindow::Init();
}

void BattleInfoWindow::Show(const BattleConfig* config) {
    if (!config) return;
    curConfig = config;
    FullScreenWindow::Show();
    Listen(CustomEventType::User_Strength_Change, &BattleInfoWindow::OnStrengthChange);
    TellGuides();
}

void BattleInfoWindow::Hide() {
    curConfig = nullptr;
    curRecord = nullptr;
    FullScreenWindow::Hide();
}

int BattleInfoWindow::TicketCount() const {
    return UserInfo::GetItemNum(SwipeTicket);
}

static std::shared_ptr<BattleRecordInfo> RecordOf(const BattleConfig& battle) {
    if (!battle.canRepeat) return nullptr;
    if (!UserInfo::GetBattleRecordInfo(battle.typeID))
        UserInfo::UpdateBattleRecord(battle.typeID, 0, battle.dailyRepeatCnt);
    return UserInfo::GetBattleRecordInfo(battle.typeID);
}

void BattleInfoWindow::UpdateDisplay() {
    if (!curConfig) return;
    curRecord = RecordOf(*curConfig);
    const bool isNight = curConfig->battleType == BattleType::EliteBattle;
    land->seed = curConfig->chapterID;
    land->isNight = gate->isNight = isNight;
    sky->color = isNight ? Color::Bytes(252, 232, 184) : Color::Bytes(240, 128, 84);
    gate->board = curConfig->name;
    descLb->text = curConfig->desc;
    strengthCost->Show(IconData::StrengthIcon, curConfig->strengthCost);
    ShowRecord();
    ShowEnemies();

    const std::vector<int>& drops = curConfig->dropItemList;
    if (drops.size() > dropItemList.size()) {
        Log::Error("奖励物品栏位不足！");
    } else {
        ShowRows(dropItemList, drops,
                 [](BattleAwardItem& item, int id) { item.Show(ConfigManager::itemData.GetConfigByID(id)); });
    }
}

// Shows stars and attempts, and enables the sweep buttons.
void BattleInfoWindow::ShowRecord() {
    int attempts = MaxSwipeTime;
    const bool isLimited = curRecord && curRecord->IsLimited();
    if (isLimited) {
        attempts = curRecord->leftCnt;
        leftCntLb->text = std::to_string(attempts) + "/" + std::to_string(curConfig->dailyRepeatCnt);
    }
    starObj->gameObject->SetActive(curRecord != nullptr);
    if (curRecord) starObj->ShowCurStar(curRecord->curStar);
    leftCntObj->SetActive(isLimited);
    buyCntBtn->SetActive(isLimited && attempts == 0);
    swipeObj->SetActive(curRecord && curRecord->curStar == BattleRecordInfo::MaxStar);

    const int tickets = TicketCount(), price = std::max(GameGlobalConfig::PerSaoDangJuanCost(), 1);
    curMaxSwipeTime = std::min({MaxSwipeTime, UserInfo::strength->curStrength() / std::max(1, curConfig->strengthCost),
                                attempts, std::max(tickets, UserInfo::diamondNum() / price)});
    swipeItemCntLb->text = std::to_string(tickets);
    swipeMultiLb->text = Format(TextManger::SwipeTime, curMaxSwipeTime);
    for (GameObject* button : {swipeOnceBtn, swipeMultiBtn}) button->Get<Button>()->SetReady(curMaxSwipeTime > 0);
    goBtn->Get<Button>()->SetReady(attempts > 0 && UserInfo::lordInfo->level >= curConfig->lvRequire);
}

void BattleInfoWindow::ShowEnemies() {
    lordSlot->Init(MonsterInfo::GetMonsterInfo(curConfig->bossID));
    const std::vector<int>& enemies = curConfig->fighterIDList;
    if (enemies.size() > fighterSlotList.size()) return;
    ShowRows(fighterSlotList, enemies,
             [](FighterBriefSlot& slot, int id) { slot.Init(MonsterInfo::GetMonsterInfo(id)); });
    // The enemies' pieces stand in an arc in front of their leader.
    const float middle = (static_cast<float>(enemies.size()) - 1) / 2;
    for (size_t i = 0; i < enemies.size(); ++i) {
        const float aside = static_cast<float>(i) - middle;
        GameObject* place = fighterSlotList[i]->gameObject->Parent();
        place->localPosition = {-215 + 148 * aside, -236 + 8 * aside * aside, 0};
    }
}

void BattleInfoWindow::OnGoBattle(GameObject*) {
    if (!curConfig) return;
    if (!UserInfo::strength->Enough(curConfig->strengthCost)) {
        MessageBox::ShowTypeMessage(TextConfigType::NotEnoughStrength);
    } else if (curRecord && !curRecord->Allows(1)) {
        SimpleTip::ShowTip(TextManger::NotEnoughBattleCnt);
    } else if (UserInfo::lordInfo->level < curConfig->lvRequire) {
        const std::string levels =
            std::to_string(UserInfo::lordInfo->level) + "/" + std::to_string(curConfig->lvRequire) + ")";
        MessageBox::ShowMessage(TextManger::LordLvRequire + levels,
                                TextManger::GetTextByType(TextConfigType::NotEnoughLordLv), false, nullptr);
    } else {
        ZhenRongWindow::Show(curConfig);  // the lineup window replaces this one
    }
}

void BattleInfoWindow::OnSwipe(int times) {
    if (!curConfig || times <= 0) return;
    if (!UserInfo::strength->Enough(times * curConfig->strengthCost)) {
        MessageBox::ShowTypeMessage(TextConfigType::NotEnoughStrength);
    } else if (curRecord && !curRecord->Allows(times)) {
        SimpleTip::ShowTip(TextManger::NotEnoughBattleCnt);
    } else if (TicketCount() >= times) {
        SendSwipe(times);
    } else {
        const int cost = GameGlobalConfig::PerSaoDangJuanCost() * times;  // diamonds for all sweeps together
        const auto confirmed = [this, battle = curConfig, cost, times] {
            if (battle == curConfig && CheckFunds(CurrencyType::Diamond, cost)) SendSwipe(times);
        };
        TipOption::Ask(Format(TextManger::NotEnoughSaoDangJuan, cost, times), confirmed);
    }
}

void BattleInfoWindow::SendSwipe(int times) {
    SwipeResultWindow::Sweep(*curConfig, times, {SwipeTicket, times}, {this, &BattleInfoWindow::UpdateDisplay});
}

void BattleInfoWindow::OnBuyCnt(GameObject*) {
    if (!curRecord) return;
    const std::string question = Format(TextManger::BuyBattleCnt, curRecord->buyCostDiamond) + "\n" +
                                 Format(TextManger::TodayBuyCnt, curRecord->leftBuyCnt);
    TipOption::Ask(question, [this, battle = curConfig] {
        if (battle == curConfig) SendBuyCnt();
    });
}

void BattleInfoWindow::SendBuyCnt() {
    if (!curRecord) return;
    if (curRecord->leftBuyCnt <= 0) {
        SimpleTip::ShowTip(TextManger::NotEnoughResetTimes);
        return;
    }
    if (!CheckFunds(CurrencyType::Diamond, curRecord->buyCostDiamond)) return;
    Net::Send(ActionType::PveBattleBuyCnt, Net::Then({this, &BattleInfoWindow::UpdateDisplay}),
              ActionParam().Short("battleConfigId", curConfig->typeID));
}

static const Template<BattleInfoWindow> battleInfoWindow("Prefabs/UI/BattleInfoWindow", [](BattleInfoWindow& window,
                                                                                           Layout& ui) {
    ui.Screen(window, [&] {
        window.land = ui.Land(Land::Kind::Peaks);
        ui.At(-215, 176, [&] { window.sky = ui.Sprite(290, 290, Skin::Sun); });
        ui.At(-215, 70, [&] { window.gate = ui.Add<Gate>(500, 300); });
        window.gate->isGate = window.gate->isAwaiting = true;
        window.lordSlot = FighterBriefSlot::Build(ui, {-215, -30}, 200);
        for (int i = 0; i < 5; ++i) window.fighterSlotList.push_back(FighterBriefSlot::Build(ui, {-215, -236}, 112));

        ui.Pin(
            Align::End, Align::End,
            [&] {
                ui.Ground(Skin::Paper, {.width = 424, .gap = 12, .padding = 26}, [&] {
                    ClickListener::Of(ui.Here());
                    window.descLb = ui.Paragraph(20, 372, 54);
                    ui.Row({.width = 372, .align = Align::Between}, [&] {
                        window.starObj = StarObj::OutOf(ui, BattleRecordInfo::MaxStar, 46, Skin::GoldStar);
                        ui.Row({.gap = 8}, [&] {
                            window.leftCntObj = ui.Here();
                            ui.Text("今日次数", 18, Theme::Soft);
                            window.leftCntLb = ui.Label(26, 46);
                            window.buyCntBtn = ui.Button("重置", 84, 46, Style::Jade);
                        });
                    });
                    ui.Line();
                    ui.Text("可能掉落", 18, Theme::Soft);
                    window.dropTable = ui.Table(0, {.gap = 10}, [&] {
                        window.dropItemList =
                            ui.Repeat(5, [&](int) { return ui.Use<BattleAwardItem>("Prefabs/UI/BattleAwardItem"); });
                    });
                    ui.Field({.width = 372, .gap = 10}, [&] {
                        window.swipeObj = ui.Here();
                        ui.Row({.gap = 8}, [&] {
                            window.swipeItemIcon = ui.Sprite(32, 32);
                            window.swipeItemLb = ui.Label(19, 84);
                            window.swipeItemCntLb = ui.Label(21, 90);
                        });
                        ui.Row({.gap = 12}, [&] {
                            window.swipeOnceBtn = ui.Button(Format(TextManger::SwipeTime, 1), 168, 54, Style::Dark);
                            window.swipeMultiBtn = ui.Button("", 168, 54, Style::Dark);
                            window.swipeMultiLb = window.swipeMultiBtn->GetBelow<Label>();
                        });
                    });
                    window.goBtn = ui.Button("布阵出战", 372, 84);
                    window.goBtn->name = "BattleInfoGoBtn";
                    ui.On(window.goBtn, 128, 0, [&] {
                        ui.Ground(Skin::Note, {.height = 42, .padding = 7},
                                  [&] { window.strengthCost = ui.Amount(26, 22); });
                    });
                });
            },
            24);
        ui.Corner(window.closeBtn);
        ui.At(0, 0, [&] {  // above everything else
            window.lordSlot->toolTip = ui.Apart(ui.Use<FighterInfoToolTip>("Prefabs/UI/FighterInfoToolTip"));
        });
        for (FighterBriefSlot* slot : window.fighterSlotList) slot->toolTip = window.lordSlot->toolTip;
    });
});
