/*
 * Runs the main city: it fetches the windows from a cache, connects buttons and buildings to them,
 * restores the window that the player left and starts battles. Init loads the windows first,
 * because the jump back looks them up, and then uses up the handover data kept in GameManager.
 * OnStart raises the tutorial events and starts two endless routines for idle checks and
 * notifications. When the scene is left, the windows are notified and go back to the cache.
 */
#include "city/MainCityManager.h"

#include "app/EngineUtils.h"
#include "app/EventManager.h"
#include "app/NotifyManager.h"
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
#include "game/GameManager.h"
#include "game/PlayerStateLoader.h"
#include "modes/chapters/BattleChooseWindow.h"
#include "modes/chapters/BattleProgressInfo.h"
#include "modes/mine/MineWorldWindow.h"
#include "modes/special/SpecialBattleWindow.h"
#include "platform/scene/Scenes.h"
#include "platform/scene/Time.h"
#include "player/EquipSlotInfo.h"
#include "player/UserInfo.h"
#include "player/fighters/FighterDetailWindow.h"
#include "player/fighters/FighterEquipDetailWindow.h"
#include "player/fighters/FighterListWindow.h"
#include "social/friends/FriendMgrWindow.h"

namespace {

// Reopens the list of heroes if the player left from there for a battle, with the hero and the equipment that he had
// selected.
bool ReopenHeroWindows(const SceneHandover& handover) {
    // The flags decide which stored selection counts. A selected slot comes first and leads to the
    // hero through its weak owner pointer, so fighter is null if that hero no longer exists.
    const auto slot = handover.JumpFromEquipDetail ? handover.CurChooseEquipSlotInfo : nullptr;
    const auto fighter = slot                             ? slot->owner.lock()
                         : handover.JumpFromFighterDetail ? handover.CurChooseFighter
                                                          : nullptr;
    const FighterConfig* heroToSummon = handover.JumpFromSoulStone ? handover.CurChooseSoulFighterConfig : nullptr;
    // Tells the caller to fall back to the chapter window.
    if (!fighter && !heroToSummon) return false;
    // The windows are opened from the general to the specific: list, hero, equipment. The soul
    // stone window takes the hero's place if there is no fighter to show.
    if (auto* heroes = MainCityManager::Window<FighterListWindow>()) heroes->Reopen();
    if (fighter) MainCityManager::Open<FighterDetailWindow>(fighter, true);
    if (slot) MainCityManager::Open<FighterEquipDetailWindow>(slot);
    if (!fighter) MainCityManager::Open<SoulStoneWindow>(heroToSummon);
    return true;
}

// The chapter with the next normal or elite battle to win.
int GetCurrentChapter(BattleType type) {
    // Types other than elite get the progress of the normal battles. GoToPveBattle stores this
    // value for these too, but ReopenChapterWindow uses it just for normal and elite ones.
    return type == BattleType::EliteBattle ? UserInfo::curEliteBattleProgressInfo->curChapterId
                                           : UserInfo::curCommonBattleProgressInfo->curChapterId;
}

// Returns to the chapter of the last battle, or goes on to the next chapter if that battle has opened it.
void ReopenChapterWindow(const SceneHandover& handover) {
    const BattleConfig& battle = *handover.curBattleConfig;
    if (battle.battleType != BattleType::CommonBattle && battle.battleType != BattleType::EliteBattle) return;
    // If chapter 3 was current before the battle and chapter 4 is now, 0 is passed instead of the
    // battle's chapter. After a replay in chapter 1 the current chapter is unchanged, and chapter
    // 1 is shown again.
    const bool hasOpenedChapter = GetCurrentChapter(battle.battleType) != handover.chapterBeforeBattle;
    if (auto* chapters = MainCityManager::Window<BattleChooseWindow>())
        chapters->ShowBattles(battle.battleType, hasOpenedChapter ? 0 : battle.chapterID);
}

void ClearOriginWindow(SceneHandover& handover) {
    handover.JumpFromEquipDetail = handover.JumpFromFighterDetail = handover.JumpFromSoulStone = false;
    handover.CurChooseEquipSlotInfo = nullptr;
    handover.CurChooseFighter = nullptr;
    handover.CurChooseSoulFighterConfig = nullptr;
}

}  // namespace

MainCityManager* MainCityManager::Instance() {
    static Ref<MainCityManager> instance;
    // Looked up again whenever the reference is empty, so that a later city scene gets its own
    // manager.
    if (!instance) instance = FindComponent<MainCityManager>();
    return Scenes::IsCurrentEnding() ? nullptr : instance.Get();  // its windows are returned before the scene ends
}

void MainCityManager::Init() {
    if (BGMManager::Instance()) BGMManager::Instance()->PlayBGM("mainCityBGM");
    LoadWindows();
    // Both lists must be complete by now, as entries added later get no click handler. Each
    // handler keeps its own copy of the entry.
    for (const auto* entries : {&menuButtons, &buildingEntries}) {
        for (const WindowEntry& entry : *entries) OnClick(entry.object, {this, [entry] { entry.OpenWindow(); }});
    }
    // Needs the loaded windows, and has to run while the origin is still stored, because
    // ReopenHeroWindows reads it.
    WindowJump();
    ClearOriginWindow(*GameManager::m_instance);  // forgets which window the player left for the battle
}

void MainCityManager::OnStart() {
    GameManager& manager = *GameManager::m_instance;
    // The exchange stands first so that the flag is used up on the first visit, whatever the guide
    // answers.
    if (std::exchange(manager.firstIntoGame, false) || GuideManager::instance().IsFirstGuideAvalible()) {
        EventManager::QueueSimpleEvent(CustomEventType::FirstTimeIntoTheGame);
    } else {
        GuideManager::instance().TriggerGuideOfLastVictory();
    }
    PlayerStateLoader::Instance()->RefreshNotifications();
    StartRoutine(RunIdleChecks());
    StartRoutine(RefreshTimedNotifications());
}

// Asks for a rating and reloads the daily tasks when these are due and no window is open.
Routine MainCityManager::RunIdleChecks() {
    for (;;) {
        co_await Seconds(0.5f);
        UserInfo::EvaluateLogic->AskForRatingWhenIdle();
        UserInfo::dailyTaskManager->RefreshWhenIdle();
    }
}

// Updates what changes through time alone: free draws after their cooldown; everything with a red dot on the hour; and
// every five minutes the news of mines and slaves, which are due at any time.
Routine MainCityManager::RefreshTimedNotifications() {
    constexpr float CheckSeconds = 1;
    constexpr double NewsSeconds = 300;
    // Starting from the current time delays the first refresh of the news by the full 300 seconds.
    double lastNewsTime = Time::RealNow();
    for (;;) {
        co_await RealSeconds(CheckSeconds);
        // Compares the displayed number with a newly computed one, so that the event is sent only
        // on a difference, such as 0 shown and 1 available after a cooldown.
        const int shownFreeDraws = NotifyManager::Instance().GetNotifyNum(NotifyType::FreeLottery);
        if (UserInfo::lotteryController->GetNotifyNum() != shownFreeDraws)
            EventManager::DispatchSimpleEvent(CustomEventType::LotteryInfoChange);
        PlayerStateLoader::Instance()->RefreshNotificationsOnTheHour();
        // Skips the rest of this round, so anything that has to run every second belongs above
        // this line.
        if (Time::RealNow() - lastNewsTime < NewsSeconds) continue;
        lastNewsTime = Time::RealNow();
        PlayerStateLoader::RefreshNews();
    }
}

FullScreenWindow* MainCityManager::Window(UIType type) {
    // Boss and weapon battles share one window. The parameter is a copy, so Open still knows which
    // of the two was asked for.
    if (type == UIType::BossBattle || type == UIType::WeaponBattle) type = UIType::SpecialBattleWindow;
    // Uses find, since operator[] would add an empty entry for an unknown type.
    const auto found = m_windowsByType.find(type);
    return found == m_windowsByType.end() ? nullptr : found->second.Get();
}

void MainCityManager::LoadWindows() {
    if (!UiCacheMgr::Instance()) return;
    for (const WindowDefinition& row : WindowDefinitions()) {
        if (row.templateName.empty()) continue;
        // Relies on the scene template, which creates a panel for the layer of each window
        // definition before the windows are loaded.
        Panel* panel = layers[row.layer];
        auto* window = UiCacheMgr::Instance()->GetUi<FullScreenWindow>(row.type, panel->gameObject);
        // A window that the cache can't supply stays out of the map, and lookups then return null
        // for it.
        if (!window) continue;
        window->SetInitPanel(panel);
        m_windowsByType[row.type] = window;
    }
}

void MainCityManager::Open(UIType type, Panel* targetPanel) {
    FullScreenWindow* window = Instance() ? Instance()->Window(type) : nullptr;
    if (!window) return;
    ChangeWindowToPanel(window, targetPanel);
    // This window has to be told which battles to list. Any type but BossBattle that leads here
    // shows the weapon battles.
    if (auto* specialBattleWindow = dynamic_cast<SpecialBattleWindow*>(window))
        specialBattleWindow->Show(type == UIType::BossBattle ? BattleType::BossBattle : BattleType::WeaponBattle);
    else
        window->Show();
}

void MainCityManager::ChangeWindowToPanel(FullScreenWindow* window, Panel* targetPanel) {
    // Without a target the window goes back to the panel that LoadWindows gave it, which undoes an
    // earlier move to another panel.
    window->ChangeToPanel(targetPanel ? targetPanel : window->iniPanel());
}

void MainCityManager::WindowJump() {
    GameManager& manager = *GameManager::m_instance;
    // Read and reset in one step, so that the request holds for a single visit.
    const UIType windowToReopen = std::exchange(_recoverUI, UIType::None);
    if (windowToReopen == UIType::None) {
        // Runs before the battle data is cleared, since it still reads the configuration.
        RestorePreviousWindow();
        manager.curBattleConfig = nullptr;
        manager.curBattleInfo = nullptr;
        return;
    }
    // Reset the flags of this battle, so that the next visit to the city doesn't evaluate them again.
    manager.leaveFromPVEBattle = false;
    manager.backFromMineBattle = false;
    switch (windowToReopen) {
        case UIType::BossBattle:
        case UIType::WeaponBattle:
        case UIType::FighterList:
        case UIType::LordBeastWindow:
        case UIType::Arena:
        case UIType::Lottery:
        case UIType::SurviveBattle:
        case UIType::GuardBattle:
        case UIType::QunXiongWindow: Open(windowToReopen); break;
        case UIType::FriendWindow:
            // Reopen is a method of this window's own class, so the general Open can't be used
            // here.
            if (auto* friends = Window<FriendMgrWindow>()) friends->Reopen();
            break;
        default: break;
    }
}

// Reopens the window that the player left for a battle, a draw or a mine, and raises the event that continues a
// tutorial.
void MainCityManager::RestorePreviousWindow() {
    GameManager& manager = *GameManager::m_instance;
    // One branch runs at most, and a finished battle comes before a draw, a summon and the mine.
    if (manager.leaveFromPVEBattle && manager.curBattleConfig) {
        manager.leaveFromPVEBattle = false;
        const bool won = manager.curBattleResult == BattleResult::Win;
        // If a tutorial continues after this battle, no window is opened: the player would have to close it first.
        const bool continuesTutorial = won && GuideManager::instance().HasPendingGuideFor(
                                                  CustomEventType::SuccessFromPVE, manager.curBattleConfig->typeID);
        // The chapter window is the fallback for a player who didn't start the battle from the
        // hero windows.
        if (!continuesTutorial && !ReopenHeroWindows(manager)) ReopenChapterWindow(manager);
        if (won) {
            // Copies the id now, because WindowJump clears curBattleConfig before the next frame.
            StartRoutine(EngineUtils::UntilNextFrameDo([typeID = manager.curBattleConfig->typeID] {
                EventManager::QueueSimpleEvent(CustomEventType::SuccessFromPVE, typeID);
            }));
        }
    } else if (std::exchange(manager.backFromLotteryDraw, false)) {
        Open(UIType::Lottery);
        if (GuideManager::instance().IsListening(CustomEventType::BackFromLottery)) {
            GuideViewManager::curGuideView()->OpenClickShelter(true);
            // The event follows 0.4 seconds after the window was opened, and lotteryCnt is read at
            // that moment, not now.
            StartRoutine(EngineUtils::TimeCountDown(0.4f, [] {
                EventManager::QueueSimpleEvent(CustomEventType::BackFromLottery, GameManager::m_instance->lotteryCnt);
            }));
        }
    } else if (std::exchange(manager.backFromSoulStone, false)) {
        Open(UIType::FighterList);
        // Reset even if no tutorial is listening, so that a later visit doesn't find the old id.
        const int summonedFighterId = std::exchange(manager.curSummonFighterTypeId, 0);
        if (GuideManager::instance().IsListening(CustomEventType::BackFromSoulSummon)) {
            EventManager::QueueSimpleEvent(CustomEventType::BackFromSoulSummon, summonedFighterId);
        }
    } else if (manager.backFromMineBattle) {
        if (auto* mineWorldWindow = Window<MineWorldWindow>()) mineWorldWindow->ReopenCity();
    }
}

void MainCityManager::GoToPveBattle(const BattleConfig* config) {
    // If the battle isn't started, the stored chapter and the window to reopen stay as they are.
    if (!GameManager::m_instance->GoToBattle(config)) return;
    // Remembered so that ReopenChapterWindow can tell whether the battle has opened a new chapter.
    GameManager::m_instance->chapterBeforeBattle = GetCurrentChapter(config->battleType);
    // These modes name the window to return to. Normal and elite battles leave it alone and come
    // back through RestorePreviousWindow.
    switch (config->battleType) {
        case BattleType::WeaponBattle: _recoverUI = UIType::WeaponBattle; break;
        case BattleType::BossBattle: _recoverUI = UIType::BossBattle; break;
        case BattleType::GuardBattle: _recoverUI = UIType::GuardBattle; break;
        default: break;
    }
}

void MainCityManager::OnLeaveScene() {
    // The windows have to be told before they go back to the cache.
    HideAllUI();
    if (UiCacheMgr::Instance()) UiCacheMgr::Instance()->BackAllUi();
}

void MainCityManager::HideAllUI() {
    for (const auto& [type, window] : m_windowsByType) {
        // A window may have been destroyed in the meantime, which leaves its reference empty.
        if (window) window->OnLeaveMainCity();
    }
}
