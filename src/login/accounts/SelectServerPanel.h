#pragma once

#include <functional>
#include <map>

#include "app/ui/FullScreenWindow.h"

class SelectServerPanel;
struct ServerConfig;

// One server of the list. A tap selects it after the press animation.
class ServerItem : public Component {
public:
    GameObject* serverBtn = nullptr;
    TweenScale* tween = nullptr;
    Label* serverDesc = nullptr;
    SelectServerPanel* panel = nullptr;

    void SetData(const ServerConfig* config);
    int Sid() const;

private:
    void OnCreate() override;
    void ClickOnServer();
    void OnTweenFinish();

    const ServerConfig* serverConfig = nullptr;
    bool isTweenBack = false;
};

class SelectServerPanel : public FullScreenWindow {
public:
    static constexpr const char* LastServerPlayerPrefs = "serverId";

    GameObject* lastServerObj = nullptr;  // row of the server that was used last
    GameObject* lastServerBtn = nullptr;
    Label* lastServerLb = nullptr;
    Table* grid = nullptr;

    using FullScreenWindow::Show;
    void Show(std::function<void(const ServerConfig*)> onChosen);
    void OnItemClick(int sid);
    // The server of the last login, or the newest one if there is none or it no longer exists.
    static const ServerConfig* GetLastServerConfig();

private:
    void OnCreate() override;
    void ClickOnLastServer();

    std::map<int, ServerItem*> serverMap;
    std::function<void(const ServerConfig*)> callback;
};
