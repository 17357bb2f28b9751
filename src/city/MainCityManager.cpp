#include "city/MainCityManager.h"

#include <algorithm>

#include "app/EngineUtils.h"
#include "app/EventManager.h"
#include "app/GameManager.h"
#include "app/NotifyManager.h"
#include "app/PlayerStateLoader.h"
#include "app/sound/BGMManager.h"
#include "app/ui/UiCacheMgr.h"
#include "battle/BattleResult.h"
#include "city/evaluate/EvaluateLogic.h"
#include "city/guide/GuideManager.h"
#include "city/guide/GuideViewManager.h"
#include "city/lottery/LotteryController.h"
#include "city/lottery/SoulStoneWindow.h"
#include "city/tasks/DailyTaskManager.h"
#include "config/ConfigManager.h"
#include "config/battle/BattleConfig.h"
#include "config/fighters/FighterConfig.h"
#include "config/items/ItemConfig.h"
#include "modes/chapters/BattleChooseWindow.h"
#include "modes/mine/MineWorldWindow.h"
#include "modes/special/SpecialBattleWindow.h"
#include "net/Net.h"
#include "player/EquipSlotInfo.h"
#include "player/UserInfo.h"
#include "player/fighters/FighterDetailWindow.h"
#include "player/fighters/FighterEquipDetailWindow.h"

namespace {

// Whether the player left the city for a battle that drops the soul stones he was looking for.
bool IsForSoulStone(const SceneHandover& left) {
    if (!left.JumpFromSoulStone || !left.CurChooseSoulFighterConfig) return false;
    const ItemConfig* stone = ConfigManager::itemData.GetConfigByID(left.CurChooseSoulFighterConfig->soulStoneID);
    return stone && std::ranges::count(stone->produceFrom, left.curBattleConfig->typeID) != 0;
}

// Reopens the list of heroes if the player left from there for a battle, with the hero and the equipment that he had
// selected.
bool ReturnToHeroes(const SceneHandover& left) {
    const auto slot = left.JumpFromEquipDetail ? left.CurChooseEquipSlotInfo : nullptr;
    const auto fighter = slot ? slot->owner.lock() : left.JumpFromFighterDetail ? left.CurChooseFighter : nullptr;
    if (!fighter && !IsForSoulStone(left)) return false;
    MainCityManager::Open(UIType::FighterList);
    if (fighter) MainCityManager::Open<FighterDetailWindow>(fighter, true);
    if (slot) MainCityManager::Open<FighterEquipDetailWindow>(slot);
    if (!fighter) MainCityManager::Open<SoulStoneWindow>(left.CurChooseSoulFighterConfig);
    return true;
}

void ReturnToChapters(BattleType type) {
    auto* chapters = MainCityManager::Window<BattleChooseWindow>();
    if (!chapters) return;
    if (type == BattleType::CommonBattle) chapters->Show();
    if (type == BattleType::EliteBattle) chapters->ShowElite();
}

void ForgetJumps(SceneHandover& left) {
    left.JumpFromEquipDetail = left.JumpFromFighterDetail = left.JumpFromSoulStone = false;
    left.CurChooseEquipSlotInfo = nullptr;
    left.CurChooseFighter = nullptr;
    left.CurChooseSoulFighterConfig = nullptr;
}

}  // namespace

MainCityManager* MainCityManager::Instance() {
    static Ref<MainCityManager> instance;
    if (!instance) instance = FindComponent<MainCityManager>();
    return instance.Get();
}

void MainCityManager::Init() {
    if (BGMManager::Instance()) BGMManager::Instance()->PlayBGM("mainCityBGM");
    PrepareWindows();
    for (const WindowEntry& button : buttons) OnClick(button.object, {this, [button](GameObject*) { button.Go(); }});
    Gestures::Tap().Add({this, &MainCityManager::ClickOnMain});
    WindowJump();
    ForgetJumps(*GameManager::m_instance);  // forgets which window the player left for the battle
}

void MainCityManager::OnStart() {
    GameManager& manager = *GameManager::m_instance;
    if (std::exchange(manager.firstIntoGame, false) || GuideManager::instance().IsFirstGuideAvalible()) {
        EventManager::QueueSimpleEvent(CustomEventType::FirstTimeIntoTheGame);
    }
    PlayerStateLoader::RefreshNotifications();
    StartRoutine(WatchIdleMoments());
    StartRoutine(WatchClock());
}

// Asks for a rating and reloads the daily tasks when these are due and no window is open.
Routine MainCityManager::WatchIdleMoments() {
    for (;;) {
        co_await Seconds(0.5f);
        UserInfo::EvaluateLogic->InviteWhenIdle();
        UserInfo::dailyTaskManager->RefreshWhenIdle();
    }
}

// Updates what becomes available through time alone: free draws after their cooldown, and some daily tasks (meals) on
// the hour.
Routine MainCityManager::WatchClock() {
    constexpr float Interval = 30;
    // The server's time, since the server doesn't offer a meal yet if only the phone's clock has reached the hour.
    int hour = Net::ServerTime().Local().hour;
    for (;;) {
        co_await RealSeconds(Interval);
        const int shownDraws = NotifyManager::Instance().GetNotifyNum(NotifyType::FreeLottery);
        if (UserInfo::lotteryController->GetNotifyNum() != shownDraws)
            EventManager::DispatchSimpleEvent(CustomEventType::LotteryInfoChange);
        const int lastHour = std::exchange(hour, Net::ServerTime().Local().hour);
        if (hour != lastHour) UserInfo::dailyTaskManager->RefreshAllInfo(nullptr, false);
    }
}

FullScreenWindow* MainCityManager::Window(UIType type) {
    if (type == UIType::BossBattle || type == UIType::WeaponBattle) type = UIType::SpecialBattleWindow;
    const auto found = m_windows.find(type);
    return found == m_windows.end() ? nullptr : found->second.Get();
}

void MainCityManager::PrepareWindows() {
    if (!UiCacheMgr::Instance()) return;
    for (const WindowRow& row : WindowRows()) {
        if (row.prefab.empty()) continue;
        Panel* panel = layers[row.layer];
        auto* window = UiCacheMgr::Instance()->GetUi<FullScreenWindow>(row.type, panel->gameObject);
        if (!window) continue;
        window->SetInitPanel(panel);
        m_windows[row.type] = window;
    }
}

void MainCityManager::Open(UIType type, Panel* targetPanel) {
    FullScreenWindow* window = Instance() ? Instance()->Window(type) : nullptr;
    if (!window) return;
    ChangeWindowToPanel(window, targetPanel);
    if (auto* special = dynamic_cast<SpecialBattleWindow*>(window))
        special->Show(type == UIType::BossBattle ? BattleType::BossBattle : BattleType::WeaponBattle);
    else
        window->Show();
}

void MainCityManager::ChangeWindowToPanel(FullScreenWindow* window, Panel* targetPanel) {
    window->ChangeToPanel(targetPanel ? targetPanel : window->iniPanel());
}

void MainCityManager::ClickOnMain(const Gesture& tap) {
    for (const WindowEntry& area : areas) {
        if (tap.object == area.object) return area.Go();
    }
}

void MainCityManager::WindowJump() {
    GameManager& manager = *GameManager::m_instance;
    const UIType recover = std::exchange(_recoverUI, UIType::None);
    if (recover == UIType::None) {
        ReturnFromBattle();
        manager.curBattleConfig = nullptr;
        manager.curBattleInfo = nullptr;
        return;
    }
    // Reset the flags of this battle, so that the next visit to the city doesn't evaluate them again.
    manager.leaveFromPVEBattle = false;
    manager.backFromMineBattle = false;
    switch (recover) {
        case UIType::BossBattle:
        case UIType::WeaponBattle:
        case UIType::FighterList:
        case UIType::LordBeastWindow:
        case UIType::Arena:
        case UIType::Lottery:
        case UIType::SurviveBattle:
        case UIType::GuardBattle:
        case UIType::QunXiongWindow: Open(recover); break;
        default: break;
    }
}

// Reopens the window that the player left for a battle, a draw or a mine, and raises the event that continues a
// tutorial.
void MainCityManager::ReturnFromBattle() {
    GameManager& manager = *GameManager::m_instance;
    if (manager.leaveFromPVEBattle && manager.curBattleConfig) {
        manager.leaveFromPVEBattle = false;
        const bool won = manager.curBattleResult == BattleResult::Win;
        // If a tutorial continues after this battle, no window is opened: the player would have to close it first.
        const bool isLed = won && GuideManager::instance().LeadsOnFrom(CustomEventType::SuccessFromPVE,
                                                                       manager.curBattleConfig->typeID);
        if (!isLed && !ReturnToHeroes(manager)) ReturnToChapters(manager.curBattleConfig->battleType);
        if (won) {
            StartRoutine(EngineUtils::UntilNextFrameDo([typeID = manager.curBattleConfig->typeID] {
                EventManager::QueueSimpleEvent(CustomEventType::SuccessFromPVE, typeID);
            }));
        }
    } else if (std::exchange(manager.backFromLotteryDraw, false)) {
        Open(UIType::Lottery);
        if (GuideManager::instance().IsListening(CustomEventType::BackFromLottery)) {
            GuideViewManager::curGuideView()->OpenClickShelter(true);
            StartRoutine(EngineUtils::TimeCountDown(0.4f, [] {
                EventManager::QueueSimpleEvent(CustomEventType::BackFromLottery, GameManager::m_instance->lotteryCnt);
            }));
        }
    } else if (std::exchange(manager.backFromSoulStone, false)) {
        Open(UIType::FighterList);
        const int fighter = std::exchange(manager.curSummonFighterTypeId, 0);
        if (GuideManager::instance().IsListening(CustomEventType::BackFromSoulSummon)) {
            EventManager::QueueSimpleEvent(CustomEventType::BackFromSoulSummon, fighter);
        }
    } else if (manager.backFromMineBattle) {
        if (auto* world = Window<MineWorldWindow>()) world->ShowCityAgain();
    }
}

void MainCityManager::GoToPveBattle(const BattleConfig* config) {
    if (!GameManager::m_instance->GoToBattle(config)) return;
    switch (config->battleType) {
        case BattleType::WeaponBattle: _recoverUI = UIType::WeaponBattle; break;
        case BattleType::BossBattle: _recoverUI = UIType::BossBattle; break;
        case BattleType::GuardBattle: _recoverUI = UIType::GuardBattle; break;
        default: break;
    }
}

void MainCityManager::OnLeaveScene() {
    HideAllUI();
    if (UiCacheMgr::Instance()) UiCacheMgr::Instance()->BackAllUi();
    Gestures::Tap().Remove({this, &MainCityManager::ClickOnMain});
}

void MainCityManager::HideAllUI() {
    for (const auto& [type, window] : m_windows) {
        if (window) window->OnLeaveMainCity();
    }
}
