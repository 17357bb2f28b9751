/*
 * Runs the login scene up to the change to the next one. A login with an account, through U8 or
 * through Kuaifa sends its own request, and all three meet in OnNewLogin. That method leads to the
 * RoleChoose scene, enters with the only role or opens the choice of roles. EnterGameWithRole then
 * stores the role's data and loads the user info before the main scene. The steps are linked by
 * events, and BeginEnteringGame and FinishEnteringGame keep a second login from starting
 * meanwhile. The template at the end builds the scene and fills the fields that OnCreate needs.
 */
#include "login/accounts/LoginManager.h"

#include "app/EventManager.h"
#include "app/GameFactory.h"
#include "app/resources/ResourceLoader.h"
#include "app/scenes/GameName.h"
#include "app/sound/BGMManager.h"
#include "app/ui/TipOption.h"
#include "app/ui/TipPool.h"
#include "city/notice/NoticeWindow.h"
#include "config/city/ServerConfig.h"
#include "game/GameManager.h"
#include "login/accounts/ChooseRoleWindow.h"
#include "login/accounts/LoginEventBody.h"
#include "login/accounts/LoginPanels.h"
#include "login/accounts/LoginResponse.h"
#include "login/accounts/RememberedAccount.h"
#include "login/accounts/SelectServerPanel.h"
#include "login/accounts/scenery/GateYard.h"
#include "login/channel/AntiAddictionHelper.h"
#include "login/channel/ISdk.h"
#include "login/payment/ChargeMgr.h"
#include "net/Net.h"
#include "net/NetWriter.h"
#include "platform/base/Format.h"
#include "platform/base/Log.h"
#include "platform/base/Numbers.h"
#include "platform/scene/Camera.h"
#include "platform/scene/Scenes.h"
#include "platform/services/Device.h"
#include "platform/services/Preferences.h"
#include "platform/services/Settings.h"
#include "player/UserInfo.h"

namespace {

constexpr const char* IpKey = "ip";
constexpr const char* PortKey = "port";

std::string ServerUrl(const std::string& ip, int port) {
    return "http://" + ip + ":" + std::to_string(port) + "/Service.aspx";
}

}  // namespace

void LoginManager::OnCreate() {
    UserInfo::IsUsingSdk = useSdk;
    // An existing manager is kept, with the flags IsLogOut and SwitchAccount that StartSdk and
    // OnNoticeClosed read.
    if (!GameManager::m_instance) GameFactory::CreateGameManager();
    OnClick(ServerObj, {this, &LoginManager::ClickOnServer});
    OnClick(ipSetBtn, {this, &LoginManager::ClickOnSetIp});
    ipInput->text = Preferences::Text(IpKey).value_or("");
    portInput->text = Preferences::Text(PortKey).value_or("");
    ipObj->SetActive(false);
    // Stays hidden until OnEndResourceLoad has set a server to show.
    ServerObj->SetActive(false);
    if (useSdk) {
        EventManager::AddEventListener(CustomEventType::SdkLoginSuccess_U8, {this, &LoginManager::OnSdkLogin});
        EventManager::AddEventListener(CustomEventType::SdkLoginSuccess_Kuaifa, {this, &LoginManager::OnKuaifaLogin});
    } else {
        Log::Line("设置服务器地址");
        // The address from the settings applies until SetCurServer replaces it with that of a
        // server.
        UserInfo::SetCurUrl(ServerUrl(gameIp, gamePort));
    }
    EventManager::AddEventListener(CustomEventType::StartGame, {this, &LoginManager::OnGameStart});
    EventManager::AddEventListener(CustomEventType::AccountLogin, {this, &LoginManager::OnAccountLogin});
    EventManager::AddEventListener(CustomEventType::EndResourceLoad, {this, &LoginManager::OnEndResourceLoad});
    EventManager::AddEventListener(CustomEventType::ChooseRole, {this, &LoginManager::OnRoleChosen});
    EventManager::AddEventListener(CustomEventType::CloseNoticeWindow, {this, &LoginManager::OnNoticeClosed});
}

void LoginManager::OnDestroy() {
    // A port that isn't a number leaves the saved address unchanged.
    if (const auto port = ParseInt(portInput->text)) SaveIpInfo(ipInput->text, *port);
}

void LoginManager::OnStart() {
    if (BGMManager::Instance()) BGMManager::Instance()->PlayBGM("loginBGM");
    StartSdk();
    GameManager::m_instance->InitGameNet();
}

void LoginManager::StartSdk() {
    // After a log-out by the channel (app store), its SDK is still initialised.
    const bool isSdkInitialized = std::exchange(GameManager::m_instance->IsLogOut, false);
    // The exchange above has also cleared the flag, so a log-out skips the initialisation just
    // once.
    if (useSdk && !isSdkInitialized) {
        Log::Line("sdk init");
        UserInfo::SdkMgr()->InitSDK();
    } else {
        // No initialisation runs in this case, so the event that reports its success is queued
        // here for those who wait for it.
        EventManager::QueueSimpleEvent(CustomEventType::SdkInitSuccess);
    }
}

void LoginManager::OnEndResourceLoad() {
    // The server is set before the quick login appears, so that a login can't start without the
    // address of the last server. If there is none, SetCurServer ignores the null.
    SetCurServer(SelectServerPanel::GetLastServerConfig());
    ServerObj->SetActive(true);
    EventManager::QueueSimpleEvent(CustomEventType::ShowQuickLogin);
}

void LoginManager::SetCurServer(const ServerConfig* server) {
    // Null keeps the earlier choice and its address.
    if (!server) return;
    // Keeps only the pointer, so the configuration has to outlive this scene's use of it.
    curChooseConfig = server;
    UserInfo::SetLoginInfo(server, ServerUrl(server->ip, server->port));
    UpdateServerLb();
}

void LoginManager::UpdateServerLb() {
    // Server number 3 gives "3区" followed by a space and the name.
    LastServerNameLb->text =
        curChooseConfig ? Format("{0}区 {1}", curChooseConfig->serverNum, curChooseConfig->serverName) : "";
}

void LoginManager::ClickOnServer() {
    serverSelectWindow->Show([this](const ServerConfig* server) { SetCurServer(server); });
}

void LoginManager::ClickOnSetIp() {
    Preferences::Delete(SelectServerPanel::LastServerPlayerPrefs);
    const auto port = ParseInt(portInput->text);
    // Without a valid port neither field changes, so address and port stay a pair.
    if (!port) return;
    gameIp = ipInput->text;
    gamePort = *port;
}

void LoginManager::SaveIpInfo(const std::string& ip, int port) {
    Preferences::Set(IpKey, ip);
    Preferences::Set(PortKey, port);
}

// With an SDK the content of the event is not used, which is why OnNoticeClosed can pass on its
// own event. Without one, an event that isn't a LoginEventBody is ignored.
void LoginManager::OnGameStart(BaseEventBody& info) {
    if (useSdk) {
        if (GameManager::m_instance->IsEnteringGame()) return;  // the login has succeeded since the tap
        // Cleared before the login, so that closing another notice doesn't start one more.
        GameManager::m_instance->SwitchAccount = false;
        UserInfo::SdkMgr()->Login();
    } else if (const auto* login = dynamic_cast<LoginEventBody*>(&info)) {
        NewLogin(login->Account, login->Pwd);
    }
}

// After an account switch, the login continues as soon as the notice is closed, without a tap on the start button.
void LoginManager::OnNoticeClosed(BaseEventBody& info) {
    if (GameManager::m_instance->SwitchAccount) OnGameStart(info);
}

void LoginManager::OnAccountLogin(BaseEventBody& info) {
    if (const auto* login = dynamic_cast<LoginEventBody*>(&info)) NewLogin(login->Account, login->Pwd);
}

void LoginManager::NewLogin(const std::string& userName, const std::string& password) {
    const ActionParam param = ActionParam()
                                  .Int("MobileType", 1)
                                  .Text("Pid", userName)
                                  .Text("Pwd", password)
                                  .Text("RetailID", "0000")
                                  .Text("DeviceID", Device::Identifier());
    // The name and password are captured by value, since the reply arrives after this method has
    // returned. OnNewLogin needs them to remember the account.
    Net::Send(ActionType::Login,
              {this, [this, userName, password](ActionResult* result) { OnNewLogin(userName, password, result); }},
              param, {GameManager::m_instance, &GameManager::FinishEnteringGame});
}

void LoginManager::LoginKuaifa(const std::string& extention) {
    if (!GameManager::m_instance->BeginEnteringGame()) return;
    // The empty account tells OnNewLogin that this login came through the channel.
    Net::Send(ActionType::KuaifaLogin, {this, [this](ActionResult* result) { OnNewLogin("", "", result); }},
              ActionParam().Text("extention", extention), {GameManager::m_instance, &GameManager::FinishEnteringGame});
}

void LoginManager::OnKuaifaLogin(BaseEventBody& info) {
    LoginKuaifa(info.eventData().Text().value_or(""));
}

void LoginManager::OnSdkLogin(BaseEventBody& info) {
    const std::shared_ptr<U8LoginResult> login = info.eventData().Record<U8LoginResult>();
    const auto userId = login ? ParseUInt64(login->userID) : std::nullopt;
    // Covers both an event without a record and a user id that isn't a number.
    if (!userId) {
        TipOption::Ask("错误的登录信息,无法进入游戏", nullptr);
        return;
    }
    // Comes after the check of the id, as the return above doesn't call FinishEnteringGame and
    // would leave taps blocked.
    if (!GameManager::m_instance->BeginEnteringGame()) return;
    // Must be set before the reply is handled: for an account without a role, OnNewLogin copies
    // this id to UserInfo.
    NetWriter::setUserID(*userId);
    NetWriter::setSessionID(login->token);
    Net::Send(ActionType::GetBaseLoginInfo, {this, [this](ActionResult* result) { OnNewLogin("", "", result); }},
              ActionParam().Text("passportId", login->PassportId),
              {GameManager::m_instance, &GameManager::FinishEnteringGame});
}

// Common end of the logins; account and pwd are empty for one through the channel. An invalid
// reply only unblocks taps. Otherwise the number of roles decides: none leads to the RoleChoose
// scene, one enters the game directly, and several open ChooseRoleWindow.
void LoginManager::OnNewLogin(const std::string& account, const std::string& pwd, ActionResult* result) {
    const std::shared_ptr<LoginResponse> response = result->Record<LoginResponse>("loginRp");
    // Unblocks taps if the player has to choose between several roles, or if the reply is invalid.
    const bool entersGame = response && (!response->anyRole || response->RoleList.size() == 1);
    // Has to precede the return for an invalid reply. With several roles, the tap in
    // ChooseRoleItem calls BeginEnteringGame again, so the first attempt must be finished by then.
    if (!entersGame) GameManager::m_instance->FinishEnteringGame();
    if (!response) return;
    GameManager::m_instance->firstIntoGame = !response->anyRole;
    if (!response->anyRole) {
        // There is no role yet, so the id of the account is used. EnterGameWithRole uses the id of
        // the role instead.
        UserInfo::UserId = static_cast<int>(NetWriter::UserID());
        GameManager::m_instance->GoScene("RoleChoose");
    } else if (response->RoleList.empty()) {
        SimpleTip::ShowTip("角色列表丢失");
        // Returns early, so that neither the account nor the server is remembered and no age check
        // starts.
        return;
    } else if (response->RoleList.size() == 1) {
        ChooseRole(response->RoleList.front());
    } else {
        // Puts a copy of the list into a record of its own, because a queued event can outlast the
        // reply.
        EventManager::QueueSimpleEvent(CustomEventType::StartChooseRole,
                                       std::make_shared<std::vector<LoginRoleInfo>>(response->RoleList));
    }
    // A login through the channel (app store) has no typed password: the remembered account is kept, and the age check
    // gets the user id.
    if (!account.empty()) RememberedAccount::OnLogIn(account, pwd, response->anyRole);
    // Reached only after a valid reply, so a failed login doesn't change the remembered server. No
    // server may have been set yet.
    if (curChooseConfig) Preferences::Set(SelectServerPanel::LastServerPlayerPrefs, curChooseConfig->sid);
    const std::string& ageCheckId = account.empty() ? response->UserID : account;
    Log::Line("实名认证id:" + ageCheckId);
    AntiAddictionHelper::StartIDCheck(ageCheckId);
    SaveIpInfo(gameIp, gamePort);
}

void LoginManager::OnRoleChosen(BaseEventBody& info) {
    // Receives the role tapped in ChooseRoleWindow. A single role skips this and goes straight to
    // ChooseRole.
    if (const auto role = info.eventData().Record<LoginRoleInfo>()) ChooseRole(*role);
}

void LoginManager::ChooseRole(const LoginRoleInfo& roleInfo) {
    // Enters the game only after the server has answered. The role is captured by value, because
    // roleInfo refers to a reply or an event that may be gone by then.
    Net::Send(ActionType::ChooseRole, {this, [this, roleInfo] { EnterGameWithRole(roleInfo); }},
              ActionParam().Int("roleId", roleInfo.UserRoleId),
              {GameManager::m_instance, &GameManager::FinishEnteringGame});
}

void LoginManager::EnterGameWithRole(const LoginRoleInfo& roleInfo) {
    UserInfo::nickname = roleInfo.nickName;
    // Replaces the id of the account, which OnSdkLogin may have set, with that of the role.
    NetWriter::setUserID(static_cast<uint64_t>(roleInfo.UserRoleId));
    UserInfo::UserId = roleInfo.UserRoleId;
    UserInfo::RoleId = roleInfo.UserRoleId;
    UserInfo::OnLogIn();
    UserInfo::chargeMgr->UpdateVipLv(roleInfo.vipLv);
    UserInfo::chargeMgr->UpdateChargeCnt(roleInfo.payTotal);
    UserInfo::CreateRoleTimeStamp = roleInfo.RoleCreateTime;
    // The scene changes in the callback, so the main scene doesn't start before UpdateUserInfo
    // reports back. The SDK is told first, while the login scene is still there.
    GameManager::m_instance->UpdateUserInfo([] {
        UserInfo::SendInfoToSdk(U8ExtraGameData::TYPE_ENTER_GAME);
        GameManager::m_instance->GoScene(GameManager::MainSceneName);
    });
}

static const SceneTemplate login("Login", [] {
    GameObject::CreateWith<Camera>("Main Camera");
    UIRoot* root = UIRoot::Create();
    auto* manager = GameObject::CreateWith<LoginManager>("LoginManager");
    // OnCreate reads these settings and the widgets assigned further down, so it must not run
    // before this template has set them.
    manager->useSdk = Settings::Bool("useSdk");
    manager->gameIp = Settings::Text("gameIp");
    // The field's own value is the default if the setting is missing.
    manager->gamePort = Settings::Int("gamePort", manager->gamePort);

    GameObject* rootObject = root->gameObject;
    Layout ui(*GameObject::Create("login", rootObject));
    ui.FullScreen();
    GateYard* background = nullptr;
    // Added before the other widgets, so that it lies behind them. Its link to the start panel has
    // to wait until that panel exists.
    ui.At(0, 0, [&] { background = ui.Add<GateYard>(Screen::Full, Screen::Full); });
    ui.At(0, 266, [&] {
        auto* gameName = ui.Add<GameName>(560, 150);
        gameName->fontSize = 146;
        gameName->characterPositions = {{{-176, 0}, {-4, 0}, {164, 0}}};
    });
    background->startPanel = Templates::Create<QuickLoginView>("Prefabs/UI/QuickLoginView", rootObject);
    Templates::Create("Prefabs/UI/AccountLoginView", rootObject);
    Templates::Create("Prefabs/UI/RegisterView", rootObject);
    ui.At(0, 96, [&] {  // the sign above the gate
        manager->ServerObj = ui.Stack(258, 44, [&] {
            ui.Add<GoldBorderedSign>(258, 44)->hasArrow = true;
            // Moved 12 to the left to make room for the arrow: the label ends at -12 + 103 = 91,
            // while the sign reaches to 129.
            ui.At(-12, 0, [&] { manager->LastServerNameLb = ui.CenteredLabel(26, 206, Color::Bytes(250, 226, 168)); });
        });
    });
    ui.AtEdge(Align::End, Align::Start, 450, 250, [&] {
        manager->ipObj = ui.Card({.width = 320, .padding = 12}, [&] {
            manager->ipInput = ui.Input("服务器地址");
            manager->portInput = ui.Input("端口");
            manager->ipSetBtn = ui.Button("设置");
        });
    });
    manager->serverSelectWindow = Templates::Create<SelectServerPanel>("Prefabs/UI/SelectServerPanel", rootObject);
    // No pointer is kept, since the window is reached through the StartChooseRole event.
    Templates::Create("Prefabs/UI/ChooseRoleWindow", rootObject);

    auto* loader = GameObject::CreateWith<ResourceLoader>("ResourceLoader");
    loader->useResourceServer = Settings::Bool("useResourceServer");
    loader->view = Templates::Create<ResourceCheckView>("Prefabs/UI/ResourceCheckView", rootObject);
    loader->notiveView = Templates::Create<NoticeWindow>("Prefabs/UI/NoticeWindow", rootObject);
});
