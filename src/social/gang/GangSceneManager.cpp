#include "social/gang/GangSceneManager.h"

#include "app/GameFactory.h"
#include "app/GameManager.h"
#include "app/texts/TextManger.h"
#include "app/ui/TipOption.h"
#include "app/ui/TipPool.h"
#include "app/ui/UIType.h"
#include "city/menu/MenuSlip.h"
#include "city/shops/ShopView.h"
#include "platform/base/Log.h"
#include "platform/scene/Scenes.h"
#include "platform/ui/OpaqueBackground.h"
#include "platform/ui/Painting.h"
#include "player/UserInfo.h"
#include "social/gang/DiceWindow.h"
#include "social/gang/GangFlag.h"
#include "social/gang/GangGarden.h"
#include "social/gang/GangManager.h"
#include "social/gang/GangMgrWindow.h"
#include "social/gang/GangPartyWindow.h"

GangSceneManager* GangSceneManager::Instance() {
    static Ref<GangSceneManager> instance;
    if (!instance) instance = FindComponent<GangSceneManager>();
    return instance.Get();
}

std::vector<FullScreenWindow*> GangSceneManager::Windows() const {
    return {diceWindow, gangMgrWindow, gangPartyWindow, RuleView};
}

void GangSceneManager::Init() {
    for (FullScreenWindow* window : Windows()) window->StartInit();
    for (GameObject* area : areas) OnClick(area, {this, &GangSceneManager::ClickOnMain});
    OnClick(toMainCityBtn, {this, &GangSceneManager::OnToMainCityBtnClick});
}

void GangSceneManager::Despose() {
    for (FullScreenWindow* window : Windows()) window->StartDespose();
}

void GangSceneManager::OnStart() {
    ShowFlag();
    const auto onMembers = [this] {
        if (UserInfo::gangManger->gangMemberListModel.result == GangMemberListState::Success) {
            ShowFlag();
        } else {
            CheckMembership();
        }
    };
    UserInfo::gangManger->SendGangMemberListReq({this, onMembers});
}

void GangSceneManager::ShowFlag() {
    const GangMemberListModel& gang = UserInfo::gangManger->gangMemberListModel;
    flag->gameObject->SetActive(!gang.gangName.empty());
    flag->badge = gang.badgeIcon;
    gangName->text = gang.gangName.empty() ? "帮派" : gang.gangName;
}

void GangSceneManager::ClickOnMain(GameObject* area) {
    switch (std::ranges::find(areas, area) - areas.begin()) {
        case 0: diceWindow->Show(); break;
        case 1: gangMgrWindow->Show(); break;
        case 2: gangPartyWindow->PreShow(); break;
        case 3: ShopView::Open(ShopType::GangShop); break;
        case 4: gangMgrWindow->ShowDonations(); break;
        default: Log::Line(area->name);
    }
}

void GangSceneManager::OnToMainCityBtnClick(GameObject*) {
    GameManager::m_instance->GoBackScene();
}

void GangSceneManager::CheckMembership() {
    UserInfo::gangManger->SendIsJoinedReq({this, &GangSceneManager::OnMembership});
}

void GangSceneManager::OnMembership() {
    if (UserInfo::gangManger->IsInGang()) {
        SimpleTip::ShowTip(TextManger::DataError);
    } else {
        Leave("主公已不在这个帮派中");
    }
}

void GangSceneManager::Leave(const std::string& farewell) {
    if (std::exchange(m_isLeaving, true)) return;
    for (FullScreenWindow* window : Windows()) window->Hide();
    TipOption::Tell(farewell, [] { GameManager::m_instance->GoBackScene(); });
}

// --- The places in the garden that can be tapped

namespace {

struct Pastime {
    const char* name;
    const char* board;  // text on the sign beside the place; null: no sign
    void (*paint)(Painter&);
    glm::vec2 place, size;
    float boardAt;
    bool leads = true;
};
// The places in the garden, sorted from back to front.
constexpr Pastime Pastimes[] = {
    {"diceArea", "骰子", GangGarden::PaintDiceKeeper, {-440, -205}, {260, 270}, -93},
    {"gangMgrArea", "帮务", GangGarden::PaintSteward, {-230, -95}, {320, 210}, -81},
    {"partyArea", "盛宴", GangGarden::PaintHost, {102, -215}, {370, 280}, -106},
    {"gangShopArea", "商店", GangGarden::PaintTrader, {452, -165}, {280, 310}, -123},
    {"donateArea", nullptr, GangGarden::PaintChest, {-100, -122}, {76, 90}, 0},
    {"playerArea1", nullptr, GangGarden::PaintPlayers, {205, -52}, {180, 100}, 0, false},
    {"playerArea2", nullptr, nullptr, {256, -32}, {70, 70}, 0, false},
};

void AddPastime(GangSceneManager& garden, Layout& ui, const Pastime& row) {
    ui.At(row.place.x, row.place.y, [&] {
        auto* area = ui.Add<Painting>(row.size.x, row.size.y);
        area->gameObject->name = row.name;
        if (row.paint) area->paint = row.paint;
        auto* touch = ClickListener::Of(area->gameObject);
        touch->looksPressed = row.leads;
        if (!row.leads) touch->sound.clear();
        garden.areas.push_back(area->gameObject);
        if (!row.board) return;
        ui.On(area->gameObject, row.place.x < -300 ? 0 : 4, row.boardAt, [&] {
            ui.Lacquer({.width = 88, .height = 46, .padding = 6, .across = Align::Middle},
                       [&] { ui.Text(row.board, 28, Ink::Light); });
        });
    });
}

}  // namespace

static const SceneTemplate gangScene(GangSceneManager::SceneName, [] {
    UIRoot* root = UIRoot::Create();
    auto* garden = GameObject::With<GangSceneManager>("GangSceneManager");
    Layout ui(*GameObject::Create("garden", root->gameObject));
    ui.Screen();
    ui.At(0, 0, [&] { ui.Add<OpaqueBackground>(Screen::Full, Screen::Full)->paint = GangGarden::PaintGround; });
    ui.At(-318, 0, [&] { garden->flag = GangFlag::Make(ui, {78, 130}, 60); });
    garden->flag->nameLb->gameObject->SetActive(false);
    for (const Pastime& row : Pastimes) AddPastime(*garden, ui, row);
    ui.AtEdge(Align::Start, Align::Start, -475, 298, [&] { garden->gangName = ui.PlayerName(50, 230); });
    // The button back to the city. It isn't in the upper right corner, where a double tap on a window's close button
    // would hit it.
    ui.AtEdge(Align::Start, Align::End, -594, -306,
              [&] { garden->toMainCityBtn = MenuSlip::Make(ui, "toMainCityBtn", "回城")->gameObject; });

    auto* panel = GameObject::With<Panel>("windows", root->gameObject);
    panel->size = root->size;
    panel->depth = static_cast<int>(WindowLayer::MiddlePanel_9_12);
    const auto add = [&]<class W>(W*& window, const char* name) {
        window = GameFactory::CreateUIOBJ<W>(name);
        window->gameObject->SetParent(panel->gameObject);
    };
    add(garden->diceWindow, "DiceWindow");
    add(garden->gangMgrWindow, "GangMgrWindow");
    add(garden->gangPartyWindow, "GangPartyWindow");
    add(garden->RuleView, "RuleView");
});
