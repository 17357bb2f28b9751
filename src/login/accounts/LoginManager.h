#pragma once

#include "app/BaseEventBody.h"
#include "net/ActionResult.h"
#include "platform/ui/Ui.h"

class SelectServerPanel;
struct LoginResponse;
struct LoginRoleInfo;
struct ServerConfig;

// The controller of the login scene. Every kind of login ends in a reply with the roles of the account. Without a role
// the player creates one, a single role is chosen automatically, and of several the player picks one. Then the player's
// state is loaded, and after it the main city.
class LoginManager : public Component {
public:
    bool useSdk = false;
    std::string gameIp;  // the default game server, until the player chooses one
    int gamePort = 30002;
    GameObject* ServerObj = nullptr;
    Label* LastServerNameLb = nullptr;
    SelectServerPanel* serverSelectWindow = nullptr;
    GameObject* ipObj = nullptr;  // input for another server address; a developer tool, hidden from players
    TextInput* ipInput = nullptr;
    TextInput* portInput = nullptr;
    GameObject* ipSetBtn = nullptr;

    void NewLogin(const std::string& userName, const std::string& password);
    void SetCurServer(const ServerConfig* server);
    void ChooseRole(const LoginRoleInfo& roleInfo);

private:
    void OnCreate() override;
    void OnStart() override;
    void OnDestroy() override;

    void StartSdk();
    void LoginKuaifa(const std::string& extention);
    void OnNewLogin(const std::string& account, const std::string& pwd, ActionResult* result);
    void EnterGameWithRole(const LoginRoleInfo& roleInfo);
    void UpdateServerLb();
    void ClickOnServer();
    void ClickOnSetIp();
    static void SaveIpInfo(const std::string& ip, int port);

    void OnSdkLogin(BaseEventBody& info);
    void OnKuaifaLogin(BaseEventBody& info);
    void OnGameStart(BaseEventBody& info);
    void OnAccountLogin(BaseEventBody& info);
    void OnEndResourceLoad();
    void OnRoleChosen(BaseEventBody& info);
    void OnNoticeClosed(BaseEventBody&);

    const ServerConfig* curChooseConfig = nullptr;
};
