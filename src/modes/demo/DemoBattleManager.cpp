#include "modes/demo/DemoBattleManager.h"

#include "app/EngineUtils.h"
#include "app/ui/TipOption.h"
#include "battle/flow/BattleScene.h"
#include "battle/ui/BattleUI.h"
#include "battle/ui/ResultScreen.h"
#include "city/guide/GuideManager.h"
#include "config/ConfigManager.h"
#include "game/GameManager.h"
#include "game/PlayerStateLoader.h"
#include "login/channel/ISdk.h"
#include "net/Net.h"
#include "platform/scene/Scenes.h"
#include "platform/ui/Layout.h"
#include "player/UserInfo.h"

static constexpr int DemoBattleId = 10001;
static constexpr int DemoGuideId = 1000;

// --- Starting the battle

void DemoBattleManager::Enter() {
    const auto onBattleLoaded = [](ActionResult* result) { GoToDemoBattle(result->Record<BattleInfo>("newBattle")); };
    const auto onFailed = [] {
        GameManager::m_instance->FinishEnteringGame();
        TipOption::Ask("没能赶到虎牢关，要再试一次吗？取消将直接进入主城。", &DemoBattleManager::Enter,
                       &DemoBattleManager::EnterCity);
    };
    GameManager::m_instance->BeginEnteringGame();
    Net::Send(ActionType::DemoBattle, {UserInfo::Session(), onBattleLoaded}, {}, {UserInfo::Session(), onFailed});
}

void DemoBattleManager::GoToDemoBattle(const std::shared_ptr<BattleInfo>& battle) {
    GameManager& manager = *GameManager::m_instance;
    manager.curBattleConfig = ConfigManager::battleConfig.GetConfigByID(DemoBattleId);
    manager.curBattleInfo = battle;
    manager.curBattleInfo->userStrategy = nullptr;  // no cast plan: the player casts skills by hand
    manager.GoScene("DemoBattle", manager.curBattleConfig ? BattleScene::SceneryOf(*manager.curBattleConfig) : "");
}

void DemoBattleManager::EnterCity() {
    GuideManager::instance().EndGuide();  // the battle's tutorial ends with the tap on the button to leave
    UserInfo::SendInfoToSdk(U8ExtraGameData::TYPE_ENTER_GAME);
    GameManager::m_instance->GoScene(GameManager::MainSceneName);
}

// --- Course of the battle

void DemoBattleManager::Init() {
    EventManager::AddEventListener(CustomEventType::Stage_Completed, {this, &DemoBattleManager::OnStageCompleted});
    BattleManager::Init();
    for (Button* button : {bUI->pauseBtn, bUI->addSpeedBtn, bUI->autoPlayBtn}) button->gameObject->SetActive(false);
    bUI->timeLabel->gameObject->SetActive(false);  // no time limit
}

// Starts the next stage automatically, since a new player doesn't know the button for it yet.
void DemoBattleManager::OnStageCompleted() {
    bUI->changeStageBtn->gameObject->SetActive(false);
    StartRoutine(EngineUtils::DelayExcuteIgnoreTimeScale(1, [this] { MoveToNextStage(); }));
}

// The result isn't sent to the server. Shows a victory for some seconds, then the button to leave.
void DemoBattleManager::SendResultToServer(BattleResult result) {
    // Skips tutorial steps about casting, since no enemies are left.
    GuideManager::instance().SkipToStepFor(CustomEventType::EndDemoBattle);
    const bool won = result == BattleResult::Win;
    if (won) {
        ShowBattleResult(result);
        bUI->ShowNoStarResult(
            result, [this] { EndBattleOnce(); }, nullptr);
    }
    StartRoutine(EngineUtils::DelayExcuteIgnoreTimeScale(won ? 6 : 1, [this] { EndBattleOnce(); }));
}

void DemoBattleManager::EndBattleOnce() {
    if (std::exchange(m_isDemoOver, true)) return;
    if (const auto* resultScreen = FindComponent<ResultScreen>()) Destroy(resultScreen->gameObject);
    EventManager::DispatchSimpleEvent(CustomEventType::EndDemoBattle);
}

void StartDemoBattle::OnStart() {
    GuideManager::instance().AddTriggerGuide(DemoGuideId);
    EventManager::DispatchSimpleEvent(CustomEventType::StartDemoBattle);
}

// --- Leaving the battle

void LeaveDemoBattleBtn::OnCreate() {
    ::OnClick(gameObject, {this, &LeaveDemoBattleBtn::OnClick});
}

void LeaveDemoBattleBtn::OnClick() {
    ::OnClick(gameObject, nullptr);
    Leave();
}

void LeaveDemoBattleBtn::Leave() {
    const auto enterCityNow = [] {
        DemoBattleManager::EnterCity();
        PlayerStateLoader::Instance()->MarkStale();  // makes the city reload the player's state
    };
    const auto onFailed = [enterCityNow] {
        TipOption::Ask("主城尚未准备妥当，要再试一次吗？取消将直接进入主城。", &LeaveDemoBattleBtn::Leave,
                       enterCityNow);
    };
    GameManager::m_instance->UpdateUserInfo(&DemoBattleManager::EnterCity, onFailed);
}

static const SceneTemplate demoBattle("DemoBattle", [] {
    auto* manager = BattleScene{.stages = 2, .isTimed = false}.Build<DemoBattleManager>();
    Layout ui(*GameObject::Create("leave", manager->bUI->gameObject));
    ui.FullScreen(20);  // drawing depth: that of the dialogue, so that the button is in front of it
    ui.Pin(Align::Start, Align::Start, [&] {
        ui.Button("离开战场", 150, 56, Style::Dark)->Add<LeaveDemoBattleBtn>();
        ui.Name("LeaveDemoBattleBtn");
    });
    GameObject::CreateWith<StartDemoBattle>("StartDemoBattle");
});
