#pragma once

#include <functional>
#include <map>

#include "app/ui/FullScreenWindow.h"

class SelectServerPanel;
struct ServerConfig;

// A server of the list. It is chosen once its press has swung out and back.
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
    void ClickOnServer(GameObject*);
    void OnTweenFinish();

    const ServerConfig* serverConfig = nullptr;
    bool isTweenBack = false;
};

class SelectServerPanel : public FullScreenWindow {
public:
    static constexpr const char* LastServerPlayerPrefs = "serverId";

    GameObject* lastServerObj = nullptr;  // the line of the server that was used last
    GameObject* lastServerBtn = nullptr;
    Label* lastServerLb = nullptr;
    Table* grid = nullptr;

    using FullScreenWindow::Show;
    void Show(std::function<void(const ServerConfig*)> onChosen);
    void OnItemClick(int sid);
    // The remembered server, none when it is gone; without a remembered one the newest.
    static const ServerConfig* GetLastServerConfig();

private:
    void OnCreate() override;
    void ClickOnLastServer(GameObject*);

    std::map<int, ServerItem*> serverMap;
    std::function<void(const ServerConfig*)> callback;
};
