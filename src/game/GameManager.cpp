#include "game/GameManager.h"

#include "app/EventManager.h"
#include "app/GameFactory.h"
#include "app/NotifyManager.h"
#include "app/sound/BGMManager.h"
#include "app/texts/TextManger.h"
#include "app/ui/TipOption.h"
#include "app/ui/TipPool.h"
#include "app/ui/UiCacheMgr.h"
#include "battle/flow/BattleManager.h"
#include "battle/flow/BattleScene.h"
#include "city/MainCityManager.h"
#include "city/guide/GuideManager.h"
#include "city/tasks/DailyTaskManager.h"
#include "config/battle/BattleConfig.h"
#include "game/PlayerStateLoader.h"
#include "instruct_net/NetManager.h"
#include "instruct_net/ResponseMap.h"
#include "login/channel/AntiAddictionHelper.h"
#include "login/channel/ISdk.h"
#include "login/payment/PayCheckMono.h"
#include "net/HeartBeater.h"
#include "platform/base/Log.h"
#include "platform/program/Program.h"
#include "platform/scene/Scenes.h"
#include "platform/scene/Time.h"
#include "platform/services/Device.h"
#include "platform/services/Preferences.h"
#include "platform/services/Settings.h"
#include "platform/services/Sound.h"
#include "player/UserInfo.h"
#include "social/chat/ChatLogic.h"

namespace {

constexpr const char* SoundKey = "SoundSwitch";
constexpr float ExitDelay = 1.0f;
constexpr int ExitDialogDepth = 1950;  // in front of the loading mask, behind toasts

// Result codes of the anti-addiction service.
constexpr int CALLBACK_CODE_LOGIN_SUCCESS = 500;
constexpr int CALLBACK_CODE_NIGHT_STRICT = 1030;
constexpr int CALLBACK_CODE_REAL_NAME_STOP = 9002;

std::string GetExitQuestion() {
    const BattleManager* battle = BattleManager::instance();
    const char* warning = battle && battle->WouldBeLost() ? "\n这场战斗会作废，没有任何奖励。" : "";
    return std::string("是否确定退出游戏?") + warning;
}

// A dialog survives scene changes and isn't covered by anything, so that the player can always answer it.
TipOption* CreateExitDialog() {
    auto* panel = GameObject::CreateWith<Panel>("ExitDialog");
    panel->depth = ExitDialogDepth;
    panel->gameObject->KeepAcrossScenes();
    auto* dialog = GameFactory::CreateUIOBJ<TipOption>("TipOption");
    dialog->gameObject->SetParent(panel->gameObject);
    return dialog;
}

}  // namespace

GameManager* GameManager::m_instance = nullptr;

GameManager::GameManager() = default;
GameManager::~GameManager() {
    if (m_instance == this) m_instance = nullptr;
}

void GameManager::OnCreate() {
    m_instance = this;
    UserInfo::Make();
    AntiAddictionHelper::Init(Settings::Text("antiAddictionClientId"), true, false, false,
                              [this](int code, const std::string& msg) { OnAntiAddictionInit(code, msg); });
    gameObject->KeepAcrossScenes();
    InitSound();
    needGuide = true;
    NotifyManager::Instance();  // creates the singleton now, so that it receives all events
    ChatLogic::Init();
    EventManager::AddEventListener(CustomEventType::SdkLogOutSuccess, {this, &GameManager::OnLogOut});
    EventManager::AddEventListener(CustomEventType::VIP_Level_Up, {this, &GameManager::OnVipLvUp});
    EventManager::AddEventListener(CustomEventType::SdkLoginSuccess_U8, {this, &GameManager::OnLoginSuccess});
    EventManager::AddEventListener(CustomEventType::SwichAccount, {this, &GameManager::OnSwitchAccount});
}

void GameManager::OnQuit() {
    AntiAddictionHelper::ExitGame();
}

void GameManager::GoScene(std::string scene, std::string additiveBG) {
    Program::KeepBlurredPicture();  // shown while the scene changes: leaving the scene already hides its windows
    if (!currentScene.empty()) prevScene = currentScene;
    if (prevScene == MainSceneName && MainCityManager::Instance()) {
        Log::Warning("leaveMain");
        MainCityManager::Instance()->OnLeaveScene();
    }
    currentScene = std::move(scene);
    addtiveScene = std::move(additiveBG);
    FinishEnteringGame();
    Scenes::Load("Loading");
}

void GameManager::GoBackScene() {
    if (!prevScene.empty()) GoScene(prevScene);
}

bool GameManager::GoToBattle(const BattleConfig* config) {
    curBattleConfig = config;
    if (!config) return false;
    if (config->battleMode == BattleMode::TowerDefence) {
        GoScene("TDBattle");
        return true;
    }
    if (config->battleMode != BattleMode::Normal) return false;
    switch (config->battleType) {
        case BattleType::CommonBattle:
        case BattleType::EliteBattle:
        case BattleType::WeaponBattle: GoScene("Battle", BattleScene::SceneryOf(*config)); return true;
        case BattleType::BossBattle: GoScene("BossBattle", BattleScene::SceneryOf(*config)); return true;
        default: return false;
    }
}

void GameManager::LoadAdditiveScene(const std::string& scene) {
    Scenes::Add(scene);
}

void GameManager::OnFrame() {
    HandleBackKey();
    // Raises one event when the client begins to wait for replies, and another one when it stops.
    if (isLoading && !sendLoadingMessage) {
        EventManager::DispatchSimpleEvent(CustomEventType::Net_Loading);
        sendLoadingMessage = true;
    }
    if (!isLoading && !m_isEnteringGame && !sendLoadEndMessage) {
        EventManager::DispatchSimpleEvent(CustomEventType::Net_LoadEnd);
        sendLoadEndMessage = true;
    }
}

// The back key opens or closes the dialog that asks whether to quit the game. The window's close button opens it, and
// quits if it is already open. Battles are paused while it is open.
void GameManager::HandleBackKey() {
    if (_curDelay > 0) _curDelay -= Time::UnscaledDelta();
    const auto isExitDialogOpen = [this] { return m_exitDialog && m_exitDialog->IsShown(); };
    const bool wasHeld = std::exchange(m_wasBackKeyHeld, Device::IsBackKeyHeld());
    if (m_wasBackKeyHeld && !wasHeld) {
        if (isExitDialogOpen()) {
            m_exitDialog->Hide();
        } else if (_curDelay <= 0) {
            _curDelay = ExitDelay;
            exit();
        }
    }
    if (Device::TakeCloseRequest()) isExitDialogOpen() ? Device::Quit() : exit();
    if (isExitDialogOpen()) m_exitDialog->tipsLabel->text = GetExitQuestion();  // a battle may have begun or ended
    Time::SetOnHold(isExitDialogOpen() && BattleManager::instance());
}

// Called by each login scene; the handlers are only added once.
void GameManager::InitGameNet() {
    Net* const net = Net::Instance();
    if (!net) return;
    const auto subscribeOnce = [](auto& list, const auto& handler) {
        list.Remove(handler);
        list.Add(handler);
    };
    subscribeOnce(net->RequestNotify, Handler<Net::Status>(this, &GameManager::OnDravikRequest));
    subscribeOnce(net->StateOutOfSync, Handler<>(PlayerStateLoader::Instance(), &PlayerStateLoader::MarkStale));
    subscribeOnce(net->CommandApplied, Handler<>(this, &GameManager::OnCommandApplied));
    subscribeOnce(net->LoggedOut, Handler<>(this, &GameManager::OnSessionInvalid));
}

void GameManager::OnDravikRequest(Net::Status status) {
    if (status == Net::Status::eStartRequest) {
        isLoading = true;
        sendLoadingMessage = false;
    } else {
        // Taps stay blocked until the last reply has arrived: a late reply could overwrite the result of an action in
        // between.
        isLoading = Net::Instance() && Net::Instance()->IsWaitingForReply();
        sendLoadEndMessage = false;
    }
}

bool GameManager::BeginEnteringGame() {
    if (std::exchange(m_isEnteringGame, true)) return false;
    EventManager::DispatchSimpleEvent(CustomEventType::Net_Loading);  // blocks taps at once, not from the next frame on
    sendLoadEndMessage = false;
    return true;
}

void GameManager::UpdateUserInfo(std::function<void()> onUpdateEnd, std::function<void()> onFailed) {
    PlayerStateLoader::Instance()->Load(std::move(onUpdateEnd), std::move(onFailed));
}

void GameManager::exit() {
    if (UserInfo::IsUsingSdk && UserInfo::SdkMgr() && UserInfo::SdkMgr()->SDKExit()) return;
    if (!m_exitDialog) m_exitDialog = CreateExitDialog();
    m_exitDialog->Show(
        GetExitQuestion(), [] { Device::Quit(); }, nullptr);
}

void GameManager::SoundSwith(bool value) {
    Preferences::Set(SoundKey, value ? 1 : 0);
    Mute = !value;
    Sound::SetInterfaceVolume(value ? 1 : 0);
    if (BGMManager::Instance()) BGMManager::Instance()->Mute(Mute);
}

void GameManager::InitSound() {
    SoundSwith(Preferences::Int(SoundKey).value_or(1) == 1);
}

void GameManager::ClearInfoLeave() {
    // Hides a message that was meant for the previous player.
    if (TipPool::instance()) TipPool::instance()->MessageBox->Hide();
    UserInfo::OnLogOut();
    PlayerStateLoader::Instance()->OnLogOut();
    MainCityManager::OnLogOut();
    GuideManager::OnLogOut();
    BattleManager::OnLogOut();
    for (NetManager* net : {gameNetManger, chatNetManger}) net->OnLogOut();
    BasePacket::ClearHeader();
    ResponseMap::instance().OnLogOut();
    static_cast<SceneHandover&>(*this) = {};
    CurLoginInfo = nullptr;
    isLoading = sendLoadEndMessage = false;  // stops waiting: replies to the previous player are ignored
    GoScene(LoginSceneName);
}

void GameManager::SendChatRequest(const BaseRequest& request, const Handler<BaseResponse*>& onReply) {
    chatNetManger->SendRequestInQueue(request, onReply);
}

void GameManager::OnGameDisconnect() {
    TipOption::ShowMessage(TextManger::DisconectFromGame, [this] { gameNetManger->Reconnect(); });
}

// Any action of the player may count for a daily task.
void GameManager::OnCommandApplied() {
    UserInfo::dailyTaskManager->MarkForReload();
}

// The session is invalid after a restart of the server or a login on another device: the player has to log in again.
void GameManager::OnSessionInvalid() {
    if (Scenes::Current() == LoginSceneName) return;
    ClearInfoLeave();
    AntiAddictionHelper::ExitGame();
}

// The login scene also has a logged-in account while the player's state is loading, or while he chooses his role.
bool GameManager::HasAccount() const {
    return Scenes::Current() != LoginSceneName || CurLoginInfo;
}

void GameManager::OnLogOut() {
    SwitchAccount = false;
    if (HasAccount()) {
        IsLogOut = true;
        ClearInfoLeave();
    }
    AntiAddictionHelper::ExitGame();
}

void GameManager::OnSwitchAccount() {
    if (!HasAccount()) return;
    SwitchAccount = true;
    ClearInfoLeave();
}

void GameManager::OnLoginSuccess(BaseEventBody& info) {
    CurLoginInfo = info.eventData().Record<U8LoginResult>();
}

void GameManager::OnVipLvUp() {
    UserInfo::OnVipLvUp();
}

void GameManager::OnAntiAddictionInit(int code, const std::string&) {
    if (code == CALLBACK_CODE_REAL_NAME_STOP) {
        MessageBox::ShowLastingMessage("警告", "根据监管部门要求，必须进行实名认证才能进行游戏", [] {
            Log::Line("重新实名认证:userName");
            AntiAddictionHelper::RepeatIDCheck();
        });
    } else if (code == CALLBACK_CODE_NIGHT_STRICT) {
        if (!m_minorDialog) m_minorDialog = CreateExitDialog();
        m_minorDialog->ShowSingleConfirmBtn("未成年人限制，无法进行游戏", [] { Device::Quit(); });
    } else if (code == CALLBACK_CODE_LOGIN_SUCCESS) {
        AntiAddictionHelper::EnterGame();
        SimpleTip::ShowTip("防沉迷验证成功");
    }
}

// The root object has all components that live for the whole run.
static const Template<GameManager> gameManagerTemplate("Prefabs/Tools/GameManager", [](GameManager& manager) {
    GameObject* rootObject = manager.gameObject;
    GameObject::CreateWith<EventMono>("EventMono")->EventMsPerFrame = Settings::Int("eventMsPerFrame", 20);
    rootObject->Add<Net>();
    rootObject->Add<PlayerStateLoader>();
    manager.gameNetManger = rootObject->Add<NetManager>();
    manager.chatNetManger = rootObject->Add<NetManager>();
    rootObject->Add<HeartBeater>()->Interval = Settings::Float("heartbeatInterval", 30);
    rootObject->Add<BGMManager>();
    rootObject->Add<PayCheckMono>();
    auto* windowCache = GameObject::CreateWith<UiCacheMgr>("UiCache");
    windowCache->UiTransformParent = GameObject::Create("Parked", windowCache->gameObject);
    windowCache->UiTransformParent->SetActive(false);
    Templates::Create("Prefabs/UI/TipPool");
    if (Settings::Bool("showLogWindow")) Templates::Create("Prefabs/Tools/LogCapturer");
    Templates::Create("Prefabs/UI/NetLoadingMask");
    Templates::Create("Prefabs/UI/GlobalNoticeView");
});
