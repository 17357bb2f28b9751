#include "login/accounts/SelectServerPanel.h"

#include "app/texts/TextManger.h"
#include "config/ConfigManager.h"
#include "config/city/ServerConfig.h"
#include "platform/base/Format.h"
#include "platform/base/Log.h"
#include "platform/services/Preferences.h"

// The server that was chosen last; none when nothing is remembered or when it is gone.
static const ServerConfig* RememberedServer() {
    const auto last = Preferences::Int(SelectServerPanel::LastServerPlayerPrefs);
    return last ? ConfigManager::serverConfig.GetConfigByID(*last) : nullptr;
}

void ServerItem::OnCreate() {
    OnClick(serverBtn, {this, &ServerItem::ClickOnServer});
    tween->onFinished.Add({this, &ServerItem::OnTweenFinish});
}

void ServerItem::SetData(const ServerConfig* config) {
    serverConfig = config;
    isTweenBack = false;
    tween->Reset();
    serverDesc->text = Format("{0,2}区 {1}", config->serverNum, config->serverName);
}

int ServerItem::Sid() const {
    return serverConfig->sid;
}

void ServerItem::ClickOnServer(GameObject*) {
    Log::Line("OnItemClick");
    tween->Forward();
}

void ServerItem::OnTweenFinish() {
    isTweenBack = !isTweenBack;
    if (isTweenBack) {
        tween->Back();
        return;
    }
    Log::Line("进入服务器");
    panel->OnItemClick(Sid());
}

void SelectServerPanel::OnCreate() {
    FullScreenWindow::OnCreate();
    OnClick(lastServerBtn, {this, &SelectServerPanel::ClickOnLastServer});
    Hide();
}

void SelectServerPanel::Show(std::function<void(const ServerConfig*)> onChosen) {
    callback = std::move(onChosen);
    for (const auto& [sid, server] : ConfigManager::serverConfig.ConfigMap()) {
        ServerItem*& item = serverMap[sid];
        if (!item) {
            item = Templates::Create<ServerItem>("Prefabs/UI/ServerItem", grid->gameObject);
            item->panel = this;
        }
        item->gameObject->SetActive(true);
        item->SetData(&server);
    }
    grid->compare = [](GameObject* one, GameObject* other) {
        return other->Get<ServerItem>()->Sid() - one->Get<ServerItem>()->Sid();
    };

    const ServerConfig* server = RememberedServer();
    lastServerLb->text = server ? Format(TextManger::LastServerDesc, server->serverName) : "";
    lastServerObj->SetActive(server != nullptr);
    Show();
    Layout::Arrange(gameObject);
}

void SelectServerPanel::OnItemClick(int sid) {
    Preferences::Set(LastServerPlayerPrefs, sid);
    if (callback) callback(ConfigManager::serverConfig.GetConfigByID(sid));
    Hide();
}

void SelectServerPanel::ClickOnLastServer(GameObject*) {
    if (const ServerConfig* server = RememberedServer()) OnItemClick(server->sid);
}

const ServerConfig* SelectServerPanel::GetLastServerConfig() {
    if (Preferences::Int(LastServerPlayerPrefs).value_or(-1) != -1) return RememberedServer();
    const ServerConfig* newest = nullptr;
    for (const auto& [sid, server] : ConfigManager::serverConfig.ConfigMap()) {
        if (!newest || sid > newest->sid) newest = &server;
    }
    return newest;
}

static const Template<ServerItem> serverItem("Prefabs/UI/ServerItem", [](ServerItem& item, Layout& ui) {
    ui.Size(266, 60);
    item.serverBtn = ui.Button("", 266, 60, Style::Plain);
    item.serverDesc = item.serverBtn->Get<Button>()->label;
    item.tween = item.gameObject->Add<TweenScale>();
    item.tween->to = {1.08f, 1.08f, 1};
    item.tween->seconds = 0.1f;
});

static const Template<SelectServerPanel> selectServerPanel("Prefabs/UI/SelectServerPanel", [](SelectServerPanel& window,
                                                                                              Layout& ui) {
    ui.Window(window, "选择服务器", 880, 560);
    window.lastServerObj = ui.Row({.width = 832}, [&] {
        window.lastServerLb = ui.Label(20, Theme::Soft);
        window.lastServerBtn = ui.Button("进入", 110, 44);
    });
    ui.Scroll([&] { window.grid = ui.Table(3, {.width = 832, .gap = 17}); });
});
