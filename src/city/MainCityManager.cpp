#include "city/MainCityManager.h"

#include "app/EngineUtils.h"
#include "app/EventManager.h"
#include "app/GameFactory.h"
#include "app/GameManager.h"
#include "app/NotifyManager.h"
#include "app/sound/BGMManager.h"
#include "app/ui/RewardView.h"
#include "app/ui/TipPool.h"
#include "app/ui/UiCacheMgr.h"
#include "battle/BattleResult.h"
#include "city/guide/GuideManager.h"
#include "city/notice/NoticeWindow.h"
#include "city/signin/SighInWindow.h"
#include "config/battle/BattleConfig.h"
#include "player/icon/UIChooseUserIconWindow.h"
#include "player/settings/SettingWindow.h"

namespace {

// How a window stands in the city: its layer, and whether it can be lifted above others and comes back.
struct CityWindow {
    UIType type;
    MainCityManager::Layer layer;
    bool hasInitPanel = false;
    bool prepared = true;  // made ready when the city is entered
};

// In the order in which they are made ready.
constexpr CityWindow Directory[] = {
    {UIType::SpecialBattleWindow, MainCityManager::BasePanel_4, true},
    {UIType::Mail, MainCityManager::BasePanel_4, true},
    {UIType::Lottery, MainCityManager::BasePanel_4, true},
    {UIType::Arena, MainCityManager::BasePanel_4, true},
    {UIType::BattleChoose, MainCityManager::BasePanel_4, true},
    {UIType::GuardBattle, MainCityManager::BasePanel_4, true},
    {UIType::FriendWindow, MainCityManager::BasePanel_4, true},
    {UIType::SettingWindow, MainCityManager::BasePanel_4, true},
    {UIType::ChestWindow, MainCityManager::BasePanel_4, true},
    {UIType::GangListWindow, MainCityManager::BasePanel_4, true},
    {UIType::SighInWindow, MainCityManager::BasePanel_4, true},
    {UIType::FighterList, MainCityManager::MiddlePanel_9_12, true},
    {UIType::Bag, MainCityManager::MiddlePanel_9_12, true},
    {UIType::MainTask, MainCityManager::MiddlePanel_9_12, true},
    {UIType::DailyTask, MainCityManager::MiddlePanel_9_12, true},
    {UIType::LordBeastWindow, MainCityManager::MiddlePanel_9_12, true},
    {UIType::BattleInfo, MainCityManager::Level_26_30_Panel},
    {UIType::FighterDetail, MainCityManager::Level_15},
    {UIType::FighterEquipDetail, MainCityManager::Level_21_25_Panel},
    {UIType::SoulStoneWindow, MainCityManager::Level_21_25_Panel},
    {UIType::ZhenRong, MainCityManager::Level_26_30_Panel},
    {UIType::GetReward, MainCityManager::Level_41_50_Panel},
    {UIType::DiffcultyChooseWindow, MainCityManager::Level_15},
    {UIType::Shop, MainCityManager::Level_41_50_Panel},
    {UIType::MailDetailView, MainCityManager::Level_15},
    {UIType::SwipeResult, MainCityManager::Level_31_40_Panel},
    {UIType::MineWorld, MainCityManager::Level_21_25_Panel},
    {UIType::UseExpWindow, MainCityManager::Level_21_25_Panel},
    {UIType::SurviveBattle, MainCityManager::Level_31_40_Panel},
    {UIType::ChatWindow, MainCityManager::Level_51_60_Panel},
    {UIType::GetGoldWindow, MainCityManager::Level_31_40_Panel},
    {UIType::ChargeWindow, MainCityManager::Level_51_60_Panel},
    {UIType::AllRankWindow, MainCityManager::Level_51_60_Panel},
    {UIType::FriendSlaveWindow, MainCityManager::MiddlePanel_9_12},
    {UIType::LotteryDisplayWindow, MainCityManager::Level_41_50_Panel},
    {UIType::RuleView, MainCityManager::Level_51_60_Panel},
    {UIType::ActivityWindow, MainCityManager::MiddlePanel_9_12},
    {UIType::FriendTroopsWindow, MainCityManager::Level_26_30_Panel},
    {UIType::FriendBattleWindow, MainCityManager::Level_31_40_Panel},
    {UIType::FriendZhenRongView, MainCityManager::Level_26_30_Panel},
    {UIType::QunXiongWindow, MainCityManager::TopPanel_13},
    {UIType::ZhenFaWindow, MainCityManager::MiddlePanel_9_12},
    {UIType::JiBanView, MainCityManager::Level_51_60_Panel},
    {UIType::UIAdTaskWindow, MainCityManager::BasePanel_4},
    {UIType::UIChooseUserIconWindow, MainCityManager::MiddlePanel_9_12},
    {UIType::ShouChongWindow, MainCityManager::MiddlePanel_9_12},
    {UIType::NoticeWindow, MainCityManager::BasePanel_4, false, false},
};

// Whether the player left for a battle from a hero's details, of which the choice is kept; both are then settled.
template <class Choice>
bool TakeJump(bool& jumped, Choice& choice) {
    if (!jumped || !choice) return false;
    jumped = false;
    choice = nullptr;
    return true;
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
    for (const auto& [button, type] : buttons) {
        OnClick(button, {this, [this, type = type](GameObject*) { Open(type); }});
    }
    Gestures::Tap().Add({this, &MainCityManager::ClickOnMain});
    WindowJump();
}

void MainCityManager::OnStart() {
    GameManager& manager = *GameManager::m_instance;
    if (std::exchange(manager.firstIntoGame, false) || GuideManager::instance().IsFirstGuideAvalible()) {
        EventManager::QueueSimpleEvent(CustomEventType::FirstTimeIntoTheGame);
    }
    NotifyManager::Instance().Init();
}

FullScreenWindow* MainCityManager::Window(UIType type) {
    Ref<FullScreenWindow>& window = m_windows[type];
    if (window || !UiCacheMgr::Instance()) return window.Get();
    if (!Templates::Find(GameFactory::UIFolder + UiCacheMgr::GetUiName(type))) return nullptr;
    const auto entry = std::find_if(std::begin(Directory), std::end(Directory),
                                    [&](const CityWindow& candidate) { return candidate.type == type; });
    if (entry == std::end(Directory)) return nullptr;
    window = UiCacheMgr::Instance()->GetUi<FullScreenWindow>(type, layers[entry->layer]->gameObject);
    return window.Get();
}

SighInWindow* MainCityManager::sighInWindow() {
    return Window<SighInWindow>(UIType::SighInWindow);
}
SettingWindow* MainCityManager::settingWindow() {
    return Window<SettingWindow>(UIType::SettingWindow);
}
RewardView* MainCityManager::rewardView() {
    return Window<RewardView>(UIType::GetReward);
}
RuleView* MainCityManager::RuleWindow() {
    return Window<RuleView>(UIType::RuleView);
}
NoticeWindow* MainCityManager::AnnounceWindow() {
    return Window<NoticeWindow>(UIType::NoticeWindow);
}
UIChooseUserIconWindow* MainCityManager::ChooseUserIconWindow() {
    return Window<UIChooseUserIconWindow>(UIType::UIChooseUserIconWindow);
}

void MainCityManager::PrepareWindows() {
    for (const CityWindow& entry : Directory) {
        FullScreenWindow* window = entry.prepared ? Window(entry.type) : nullptr;
        if (!window) continue;
        window->StartInit();
        if (entry.hasInitPanel) window->SetInitPanel(layers[entry.layer]);
    }
}

void MainCityManager::Open(UIType type, Panel* targetPanel) {
    FullScreenWindow* window = Window(type);
    if (!window) {
        SimpleTip::ShowTip("暂未开放");
        return;
    }
    ChangeWindowToPanel(window, targetPanel);
    window->Show();
}

void MainCityManager::ChangeWindowToPanel(FullScreenWindow* window, Panel* targetPanel) {
    window->ChangeToPanel(targetPanel ? targetPanel : window->iniPanel());
}

void MainCityManager::ClickOnMain(const Gesture& tap) {
    for (const auto& [area, type] : areas) {
        if (tap.object == area) {
            Open(type);
            return;
        }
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
    // The result belongs to the battle that the window was left for: no later visit may take it for a chapter's.
    manager.leaveFromPVEBattle = false;
    switch (recover) {
        case UIType::BossBattle:
        case UIType::WeaponBattle: Open(UIType::SpecialBattleWindow); break;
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

// Opens what the player left for a battle, a lottery or a mine, and tells the tutorial of the way back.
void MainCityManager::ReturnFromBattle() {
    GameManager& manager = *GameManager::m_instance;
    if (manager.leaveFromPVEBattle && manager.curBattleConfig) {
        manager.leaveFromPVEBattle = false;
        if (TakeJump(manager.JumpFromEquipDetail, manager.CurChooseEquipSlotInfo) ||
            TakeJump(manager.JumpFromFighterDetail, manager.CurChooseFighter) ||
            TakeJump(manager.JumpFromSoulStone, manager.CurChooseSoulFighterConfig)) {
            Open(UIType::FighterList);
        } else if (manager.curBattleConfig->battleType == BattleType::CommonBattle ||
                   manager.curBattleConfig->battleType == BattleType::EliteBattle) {
            Open(UIType::BattleChoose);
        }
        if (manager.curBattleResult == BattleResult::Win) {
            StartRoutine(EngineUtils::UntilNextFrameDo([typeID = manager.curBattleConfig->typeID] {
                EventManager::QueueSimpleEvent(CustomEventType::SuccessFromPVE, typeID);
            }));
        }
    } else if (std::exchange(manager.backFromLotteryDraw, false)) {
        Open(UIType::Lottery);
        if (GuideManager::instance().IsListening(CustomEventType::BackFromLottery)) {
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
        Open(UIType::MineWorld);
    }
}

void MainCityManager::GoToPveBattle(const BattleConfig* config) {
    GameManager& manager = *GameManager::m_instance;
    manager.curBattleConfig = config;
    if (!config) return;
    if (config->battleMode == BattleMode::TowerDefence) {
        if (config->battleType == BattleType::GuardBattle) _recoverUI = UIType::GuardBattle;
        manager.GoScene("TDBattle");
    } else if (config->battleMode == BattleMode::Normal) {
        switch (config->battleType) {
            case BattleType::WeaponBattle: _recoverUI = UIType::WeaponBattle; [[fallthrough]];
            case BattleType::CommonBattle:
            case BattleType::EliteBattle: manager.GoScene("Battle", config->sceneBg); break;
            case BattleType::BossBattle:
                _recoverUI = UIType::BossBattle;
                manager.GoScene("BossBattle", config->sceneBg);
                break;
            default: break;
        }
    }
}

void MainCityManager::OnLeaveScene() {
    HideAllUI();
    if (UiCacheMgr::Instance()) UiCacheMgr::Instance()->BackAllUi();
    Gestures::Tap().Remove({this, &MainCityManager::ClickOnMain});
}

void MainCityManager::HideAllUI() {
    for (const auto& [type, window] : m_windows) {
        if (window && type != UIType::NoticeWindow) window->Hide();
    }
}
