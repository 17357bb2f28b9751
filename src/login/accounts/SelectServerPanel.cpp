/*
 * Lets the player pick a server from a table of signs and stores the choice in the preferences.
 * Show with a callback fills the table, with one item per configured server, and reuses the items
 * of earlier calls. A tap plays an item's animation forward and back; then the item passes its id
 * to OnItemClick, which saves it, calls the callback and hides the panel. The button for the last
 * server goes straight to OnItemClick. GetLastServerConfig is static and works without a panel.
 */
#include "login/accounts/SelectServerPanel.h"

#include "app/texts/TextManger.h"
#include "config/ConfigManager.h"
#include "config/city/ServerConfig.h"
#include "login/accounts/scenery/GateYard.h"
#include "platform/base/Format.h"
#include "platform/base/Log.h"
#include "platform/services/Preferences.h"
#include "platform/ui/OpaqueBackground.h"
#include "platform/ui/Shapes.h"

// The server of the last login; null if none is remembered or it no longer exists.
static const ServerConfig* RememberedServer() {
    const auto lastServerId = Preferences::Int(SelectServerPanel::LastServerPlayerPrefs);
    return lastServerId ? ConfigManager::serverConfig.GetConfigByID(*lastServerId) : nullptr;
}

void ServerItem::OnCreate() {
    OnClick(serverBtn, {this, &ServerItem::ClickOnServer});
    tween->onFinished.Add({this, &ServerItem::OnTweenFinish});
}

void ServerItem::SetData(const ServerConfig* config) {
    serverConfig = config;
    // Items are reused, so an interrupted animation must leave no trace: with the flag still true,
    // the next tap would select the server after the forward half already.
    isTweenBack = false;
    tween->Reset();
    serverDesc->text = Format("{0,2}区 {1}", config->serverNum, config->serverName);
}

int ServerItem::Sid() const {
    // Valid only after SetData; before that there is no config to read.
    return serverConfig->sid;
}

void ServerItem::ClickOnServer() {
    Log::Line("OnItemClick");
    tween->PlayForward();
}

// Runs at the end of both directions. The first call sets the flag and plays the animation back,
// the second clears it and selects the server, so a tap takes effect after 2 * 0.1 = 0.2 seconds.
void ServerItem::OnTweenFinish() {
    isTweenBack = !isTweenBack;
    if (isTweenBack) {
        tween->PlayBackward();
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
        // A new id gets a null entry here, and the reference lets the assignment below store the
        // created item in the map.
        ServerItem*& item = serverMap[sid];
        if (!item) {
            item = Templates::Create<ServerItem>("Prefabs/UI/ServerItem", grid->gameObject);
            item->panel = this;
        }
        item->gameObject->SetActive(true);
        // The item keeps a pointer into the config map, so the map's entries must stay in place
        // while the item is in use.
        item->SetData(&server);
    }
    grid->compare = [](GameObject* one, GameObject* other) {
        // Sorts the highest id to the front: comparing 3 with 8 gives 5, and a positive result by
        // the usual convention puts 3 after 8.
        return other->Get<ServerItem>()->Sid() - one->Get<ServerItem>()->Sid();
    };

    const ServerConfig* server = RememberedServer();
    lastServerLb->text = server ? Format(TextManger::LastServerDesc, server->serverName) : "";
    lastServerObj->SetActive(server != nullptr);
    // This is the inherited Show without arguments, called once the content is complete.
    Show();
}

void SelectServerPanel::OnItemClick(int sid) {
    // Saved before the callback, so that GetLastServerConfig already returns the new server if the
    // callback asks for it.
    Preferences::Set(LastServerPlayerPrefs, sid);
    // There is no callback if the panel was opened through the inherited Show alone.
    if (callback) callback(ConfigManager::serverConfig.GetConfigByID(sid));
    Hide();
}

void SelectServerPanel::ClickOnLastServer() {
    if (const ServerConfig* server = RememberedServer()) OnItemClick(server->sid);
}

const ServerConfig* SelectServerPanel::GetLastServerConfig() {
    if (const ServerConfig* remembered = RememberedServer()) return remembered;
    // Stays null, and is returned as such, only if no server is configured.
    const ServerConfig* newest = nullptr;
    for (const auto& [sid, server] : ConfigManager::serverConfig.ConfigMap()) {
        if (!newest || sid > newest->sid) newest = &server;
    }
    return newest;
}

static constexpr Color SignTextColor = Color::Bytes(250, 226, 168);

// Hands back two things, the button through the reference and the label as the result, because
// callers set the handler and the text separately.
static ::Label* BuildServerSign(Layout& ui, GameObject*& button, glm::vec2 size, int fontSize, bool isHighlighted) {
    ::Label* nameLabel = nullptr;
    button = ui.Stack(size.x, size.y, [&] {
        auto* serverSign = ui.Add<GoldBorderedSign>(size.x, size.y);
        // A sign has either nails or the highlight, never both.
        serverSign->hasNails = !isHighlighted;
        serverSign->isHighlighted = isHighlighted;
        nameLabel = ui.Label(fontSize, size.x - 34, SignTextColor);
        nameLabel->alignment = ::Label::Alignment::Middle;
    });
    return nameLabel;
}

static const Template<ServerItem> serverItem("Prefabs/UI/ServerItem", [](ServerItem& item, Layout& ui) {
    ui.Size(340, 76);
    item.serverDesc = BuildServerSign(ui, item.serverBtn, {340, 76}, 30, false);
    item.tween = item.gameObject->Add<TweenScale>();
    // At full size a sign is 340 * 1.08 = 367 wide. The extra 27 fit into the gap of 46 between
    // signs.
    item.tween->to = {1.08f, 1.08f, 1};
    item.tween->seconds = 0.1f;
});

static Mesh PaintCityWall() {
    Mesh mesh = Ink::FullScreenGradient({{360, Color::Bytes(190, 176, 152)}, {-360, Color::Bytes(140, 126, 108)}});
    constexpr float BrickHeight = 54, BrickWidth = 122;
    // The rows' centres run from 495 down to -477, beyond the 360 at the top and bottom, so that
    // taller screens are filled too.
    for (int row = -3; row < 16; ++row) {
        for (int i = -2; i < 14; ++i) {
            // Odd rows are shifted by half a brick. For negative odd rows the remainder is -1,
            // which counts as true as well. Half sizes that are 2 short leave joints 4 wide,
            // through which the gradient behind shows.
            const glm::vec2 brickCenter(-671 + BrickWidth * static_cast<float>(i) + (row % 2 ? BrickWidth / 2 : 0),
                                        360 - BrickHeight * (static_cast<float>(row) + 0.5f)),
                halfBrickSize(BrickWidth / 2 - 2, BrickHeight / 2 - 2);
            const Color brickColor =
                Color::Mix(Color::Bytes(206, 190, 162), Color::Bytes(176, 158, 132), Ink::SeededRandom(row, i));
            // Lower rows are darker, up to 15 / 22 or about 0.68 of the dark colour. The rows
            // above 0 are held at 0, as the share must not be negative.
            const Color shadedColor =
                Color::Mix(brickColor, Color::Bytes(124, 110, 94), static_cast<float>(std::max(row, 0)) / 22);
            mesh.Add(Ink::Gradient({brickCenter + halfBrickSize * glm::vec2(-1, 1), brickCenter + halfBrickSize,
                                    brickCenter + halfBrickSize * glm::vec2(1, -1), brickCenter - halfBrickSize},
                                   Ink::Lightened(shadedColor, 0.06f), Ink::Darkened(shadedColor, 0.08f)));
        }
    }
    Ink::AddMist(mesh, {-380, 330}, {760, 420}, Color::Bytes(255, 226, 170, 110));
    return mesh;
}

// Signs with the servers' names on the city wall. The server that was used last is highlighted above them.
static const Template<SelectServerPanel> selectServerPanel("Prefabs/UI/SelectServerPanel", [](SelectServerPanel& window,
                                                                                              Layout& ui) {
    ui.FullScreen(window, [&] {
        auto* wall = ui.Add<OpaqueBackground>(Screen::Full, Screen::Full);
        wall->isDark = false;
        wall->paint = [](Painter& painter) {
            static const Mesh mesh = PaintCityWall();
            painter.Draw(mesh);
        };
        ui.At(-388, 288, [&] { ui.Text("选择服务器", 46); });
        ui.At(150, 288, [&] {
            window.lastServerObj = ui.Row({.gap = 24}, [&] {
                window.lastServerLb = ui.Label(24, 380, Color::Bytes(84, 66, 50));
                window.lastServerLb->alignment = ::Label::Alignment::Right;
                BuildServerSign(ui, window.lastServerBtn, {170, 64}, 28, true)->text = "进入";
            });
        });
        // Three signs and two gaps take 3 * 340 + 2 * 46 = 1112 of the table's 1130. Wider signs
        // need a new sum.
        ui.Area({-590, -Screen::Edge}, {590, 210},
                [&] { ui.Scroll({.padding = 26}, [&] { window.grid = ui.Table(3, {.width = 1130, .gap = 46}); }); });
        ui.CornerButtons(window.closeBtn);
    });
});
