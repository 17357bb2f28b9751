/*
 * Builds the garden scene from a table of places and controls what happens in it. The template at
 * the end creates the manager first, then fills its list of tappable areas and its window
 * pointers, which the methods rely on afterwards. A tap is turned into an index in that list, and
 * the index picks the window to open. The gang's data lives in UserInfo::gangManger; a reload
 * requests it again, and the reply either refreshes flag and title or starts a membership check.
 * That check ends with an error tip or with the player's return to the city.
 */
#include "social/gang/GangSceneManager.h"

#include "app/GameFactory.h"
#include "app/texts/TextManger.h"
#include "app/ui/TipOption.h"
#include "app/ui/TipPool.h"
#include "app/ui/UIType.h"
#include "city/menu/MenuSlip.h"
#include "city/shops/ShopView.h"
#include "game/GameManager.h"
#include "platform/base/Log.h"
#include "platform/scene/Scenes.h"
#include "platform/ui/OpaqueBackground.h"
#include "platform/ui/Painting.h"
#include "player/UserInfo.h"
#include "social/gang/DiceWindow.h"
#include "social/gang/GangFlag.h"
#include "social/gang/GangManager.h"
#include "social/gang/GangMgrWindow.h"
#include "social/gang/GangPartyWindow.h"
#include "social/gang/scenery/GangGarden.h"

// The scene is searched only while the cached reference is empty. Callers must expect null, as
// ShowReason in the texts does.
GangSceneManager* GangSceneManager::Instance() {
    static Ref<GangSceneManager> instance;
    if (!instance) instance = FindComponent<GangSceneManager>();
    return instance.Get();
}

// Init, Despose and Leave go through this list, so a window that is missing here would be neither
// initialised, disposed of nor hidden by them.
std::vector<FullScreenWindow*> GangSceneManager::Windows() const {
    return {diceWindow, gangMgrWindow, gangPartyWindow, RuleView};
}

void GangSceneManager::Init() {
    for (FullScreenWindow* window : Windows()) window->StartInit();
    // One handler serves the whole list, because it receives the tapped object and looks up its
    // position itself.
    for (GameObject* area : tapAreas) OnClick(area, {this, &GangSceneManager::ClickOnMain});
    OnClick(toMainCityBtn, {this, &GangSceneManager::OnToMainCityBtnClick});
}

void GangSceneManager::Despose() {
    for (FullScreenWindow* window : Windows()) window->StartDespose();
}

void GangSceneManager::OnStart() {
    // The flag first appears with the data already in memory; the reply to the reload then
    // corrects it.
    ShowFlag();
    ReloadGang();
}

void GangSceneManager::ReloadGang(const std::string& reason) {
    // The position is captured before the request goes out, since the handler reads the new one
    // from the same model. Reason is captured by value because the reply comes after the caller's
    // string may be gone.
    const auto onMembersLoaded = [this, reason, formerPosition = UserInfo::gangManger->gangMemberListModel.userPos] {
        const GangMemberListModel& gang = UserInfo::gangManger->gangMemberListModel;
        // A failed list doesn't tell whether the player has left, so membership is asked
        // separately and the reason is dropped.
        if (gang.result != GangMemberListState::Success) return CheckMembership();
        ShowFlag();
        if (gangMgrWindow->IsShown()) gangMgrWindow->UpdateDisplay();
        // The reload at the start of the scene passes no reason and stays silent.
        if (reason.empty()) return;
        const std::string position = TextManger::GangPositions[static_cast<int>(gang.userPos)];
        // A deputy (1) who comes back as an ordinary member (2) reads his new position instead of
        // the reason, since the change explains the refusal.
        SimpleTip::ShowTip(gang.userPos == formerPosition ? reason : "主公的职位已变为" + position);
    };
    UserInfo::gangManger->SendGangMemberListReq({this, onMembersLoaded});
}

void GangSceneManager::ShowFlag() {
    const GangMemberListModel& gang = UserInfo::gangManger->gangMemberListModel;
    // Without a gang name the flag is hidden and the title falls back to a general word.
    flag->gameObject->SetActive(!gang.gangName.empty());
    flag->badge = gang.badgeIcon;
    gangName->text = gang.gangName.empty() ? "帮派" : gang.gangName;
}

void GangSceneManager::ClickOnMain(GameObject* area) {
    // The index follows the order of GardenAreas: donateArea is the fifth entry, so it gives 4.
    // The two player areas give 5 and 6 and end in the default case, as would an object that isn't
    // in the list.
    switch (std::ranges::find(tapAreas, area) - tapAreas.begin()) {
        case 0: diceWindow->Show(); break;
        case 1: gangMgrWindow->Show(); break;
        case 2: gangPartyWindow->PreShow(); break;
        case 3: ShopView::Open(ShopType::GangShop); break;
        case 4: gangMgrWindow->ShowDonations(); break;
        default: Log::Line(area->name);
    }
}

void GangSceneManager::OnToMainCityBtnClick() {
    GameManager::m_instance->GoBackScene();
}

void GangSceneManager::CheckMembership() {
    UserInfo::gangManger->SendMembershipReq({this, &GangSceneManager::OnMembershipLoaded});
}

void GangSceneManager::OnMembershipLoaded() {
    // A player who is still a member stays in the garden and just sees the error.
    if (UserInfo::gangManger->IsInGang()) {
        SimpleTip::ShowTip(TextManger::DataError);
    } else {
        Leave("主公已不在这个帮派中");
    }
}

void GangSceneManager::Leave(const std::string& message) {
    // The first call wins. Later ones, say from a failed reload while the message is already open,
    // must not show a second message or go back twice.
    if (std::exchange(m_isLeaving, true)) return;
    for (FullScreenWindow* window : Windows()) window->Hide();
    TipOption::ShowMessage(message, [] { GameManager::m_instance->GoBackScene(); });
}

// --- The places in the garden that can be tapped

namespace {

// Size is the tappable area as well as the painted one. The sign's height is relative to the place
// and unused if there is no text.
struct GardenArea {
    const char* name;
    const char* signText;  // text on the sign beside the place; null: no sign
    void (*draw)(Painter&);
    glm::vec2 position, size;
    float signY;
    bool opensWindow = true;
};
// The places in the garden, sorted from back to front.
constexpr GardenArea GardenAreas[] = {
    {"diceArea", "骰子", GangGarden::DrawDiceKeeper, {-440, -205}, {260, 270}, -93},
    {"gangMgrArea", "帮务", GangGarden::DrawSteward, {-230, -95}, {320, 210}, -81},
    {"partyArea", "盛宴", GangGarden::DrawFeastHost, {102, -215}, {370, 280}, -106},
    {"gangShopArea", "商店", GangGarden::DrawTrader, {452, -165}, {280, 310}, -123},
    {"donateArea", nullptr, GangGarden::DrawChest, {-100, -122}, {76, 90}, 0},
    {"playerArea1", nullptr, GangGarden::DrawBoardGamePlayers, {205, -52}, {180, 100}, 0, false},
    {"playerArea2", nullptr, nullptr, {256, -32}, {70, 70}, 0, false},
};

void AddGardenArea(GangSceneManager& manager, Layout& ui, const GardenArea& areaConfig) {
    ui.At(areaConfig.position.x, areaConfig.position.y, [&] {
        auto* area = ui.Add<Painting>(areaConfig.size.x, areaConfig.size.y);
        area->gameObject->name = areaConfig.name;
        // The second player area has no drawing of its own and merely adds a place to tap.
        if (areaConfig.draw) area->paint = areaConfig.draw;
        auto* clickListener = ClickListener::Of(area->gameObject);
        clickListener->isButton = areaConfig.opensWindow;
        if (!areaConfig.opensWindow) clickListener->sound.clear();
        // Areas are appended in table order, which ClickOnMain turns into its case numbers. Moving
        // a table row therefore means changing the cases too.
        manager.tapAreas.push_back(area->gameObject);
        if (!areaConfig.signText) return;
        // The sign is shifted 4 to the right, except at places left of -300: the dice keeper at
        // -440 gets 0, the steward at -230 gets 4.
        ui.InFrontOf(area->gameObject, areaConfig.position.x < -300 ? 0 : 4, areaConfig.signY, [&] {
            ui.Lacquer({.width = 88, .height = 46, .padding = 6, .crossAlign = Align::Middle},
                       [&] { ui.Text(areaConfig.signText, 28, Ink::Light); });
        });
    });
}

}  // namespace

static const SceneTemplate gangScene(GangSceneManager::SceneName, [] {
    UIRoot* root = UIRoot::Create();
    // The manager has to exist before the layout, which stores the flag, areas, buttons and
    // windows in it.
    auto* manager = GameObject::CreateWith<GangSceneManager>("GangSceneManager");
    Layout ui(*GameObject::Create("garden", root->gameObject));
    ui.FullScreen();
    ui.At(0, 0, [&] { ui.Add<OpaqueBackground>(Screen::Full, Screen::Full)->paint = GangGarden::DrawGround; });
    ui.At(-318, 0, [&] { manager->flag = GangFlag::Make(ui, {78, 130}, 60); });
    // The name is shown by the separate gangName label, so the flag's own label would repeat it.
    manager->flag->nameLb->gameObject->SetActive(false);
    for (const GardenArea& areaConfig : GardenAreas) AddGardenArea(*manager, ui, areaConfig);
    ui.AtEdge(Align::Start, Align::Start, -475, 298, [&] { manager->gangName = ui.PlayerName(50, 230); });
    // The button back to the city. It isn't in the upper right corner, where a double tap on a window's close button
    // would hit it.
    ui.AtEdge(Align::Start, Align::End, -594, -306,
              [&] { manager->toMainCityBtn = MenuSlip::Make(ui, "toMainCityBtn", "回城")->gameObject; });

    const auto addPanel = [&](WindowLayer layer) {
        auto* panel = GameObject::CreateWith<Panel>("windows", root->gameObject);
        panel->size = root->size;
        panel->depth = static_cast<int>(layer);
        return panel->gameObject;
    };
    GameObject* windowPanel = addPanel(WindowLayer::MiddlePanel_9_12);
    // The type of the member passed in decides which window class is created, so name and member
    // must belong together.
    const auto addWindow = [&]<class W>(W*& window, const char* name, GameObject* panel) {
        window = GameFactory::CreateUIOBJ<W>(name);
        window->gameObject->SetParent(panel);
    };
    addWindow(manager->diceWindow, "DiceWindow", windowPanel);
    addWindow(manager->gangMgrWindow, "GangMgrWindow", windowPanel);
    addWindow(manager->gangPartyWindow, "GangPartyWindow", windowPanel);
    // RuleView gets a panel in another layer, so its depth doesn't depend on the other three
    // windows.
    addWindow(manager->RuleView, "RuleView", addPanel(WindowLayer::TopPanel_13));
});
