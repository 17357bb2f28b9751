/*
 * Assembles the city scene: houses, trees and walkers in front of a movable camera, with the
 * menus, window panels and tooltips on the UI above them. Constant tables describe the houses and
 * menu buttons, and the build functions turn each row into objects with their notification marks
 * and feature locks. The rows also go into the lists of MainCityManager, whose Init attaches the
 * clicks, so the lists must be filled before it runs. The scene template at the end calls the
 * builders and creates the panels that the manager needs to load its windows.
 */
#include "app/NotifyManager.h"
#include "city/MainCityManager.h"
#include "city/activities/ActivityWindow.h"
#include "city/camera/DragToMove.h"
#include "city/camera/MoveCameraToTarget.h"
#include "city/camera/Sights.h"
#include "city/features/FeatureNpcDisplay.h"
#include "city/menu/MainCityUiMenu.h"
#include "city/menu/MenuSlip.h"
#include "city/shops/ShenMiShopController.h"
#include "city/shops/ShopView.h"
#include "city/walkers/CityWalkers.h"
#include "platform/field/Backdrop.h"
#include "platform/field/Building.h"
#include "platform/field/Tree.h"
#include "platform/scene/Collisions.h"
#include "platform/scene/Scenes.h"
#include "platform/ui/Follower.h"

namespace {

// A row of the table of houses. Without a feature a house gets no closed model in BuildHouse, and
// without a notifyType it gets no notification mark.
struct House {
    const char* name;
    const char* signText;
    UIType windowType;
    glm::vec2 position;  // x and z in metres
    // One storey gives the low building in AddBuilding; any other number gives the tall one.
    int storeyCount;
    Color color;
    FeatureType feature = FeatureType::None;
    NotifyType notifyType = NotifyType::None;
    void (*customOpen)() = nullptr;  // opens the window; null: it is opened by its type
};

// BuildHouse compares names with this constant to find the house that gets the merchant's
// controller and flag.
constexpr const char* MerchantHouseName = "ShenMiShopArea";
constexpr NotifyType LeagueNotifications = NotifyType::QunXiongAward;
// Two types combined into one value, so that a single mark stands for both kinds of mail.
constexpr NotifyType MineNotifications = NotifyType::UnreadMineBattleMail | NotifyType::UnreadMineRewardMail;

void OpenShop() {
    ShopView::Open(ShopType::NormalShop);
}
void OpenShenMiShop() {
    // Relies on the controller that BuildMerchantHouse adds to the house. The click on that house
    // leads here.
    FindComponent<ShenMiShopController>()->OpenShop();
}
void OpenFamousHeroes() {
    // Shares its window with the activity button but goes straight to one activity, which is why
    // the menu needs a function instead of the window type.
    if (auto* window = MainCityManager::Window<ActivityWindow>()) {
        window->ShowSpecifyActivity(ActivityWindow::FamousHeroesActivityId);
    }
}

// Three rows of houses, sorted from back to front.
constexpr House Houses[] = {
    {"mineWorldArea", "矿山", UIType::MineWorld, {-17.5f, 39}, 1, Ink::Gold, FeatureType::MineWorld, MineNotifications},
    {"QunXiongArea",
     "群英会",
     UIType::QunXiongWindow,
     {0, 39},
     2,
     Ink::Indigo,
     FeatureType::QunXiong,
     LeagueNotifications},
    {"surviveBattleArea", "护送", UIType::SurviveBattle, {17.5f, 39}, 1, Ink::Jade, FeatureType::SurviveBattle},
    {"gangArea", "帮派", UIType::GangListWindow, {-18, 20}, 1, Ink::Jade, FeatureType::Gang},
    {"arenaArea", "竞技场", UIType::Arena, {-6, 20}, 2, Ink::Red, FeatureType::Arena},
    {"lotteryArea", "招贤馆", UIType::Lottery, {6, 20}, 2, Ink::Gold, FeatureType::None, NotifyType::FreeLottery},
    {"guardBattleArea", "守城", UIType::GuardBattle, {18, 20}, 1, Ink::Indigo, FeatureType::GuardBattle},
    {"ShopArea", "珍宝阁", UIType::Shop, {-15.4f, 4}, 1, Ink::Red, FeatureType::None, NotifyType::None, OpenShop},
    {"bossBattleArea", "首领", UIType::BossBattle, {-7.7f, 4}, 1, Ink::Indigo, FeatureType::BossBattle},
    {MerchantHouseName,
     "神秘商店",
     UIType::Shop,
     {0, 4},
     1,
     Ink::Gold,
     FeatureType::None,
     NotifyType::None,
     OpenShenMiShop},
    {"weaponBattleArea", "神兵", UIType::WeaponBattle, {7.7f, 4}, 1, Ink::Red, FeatureType::WeaponBattle},
    {"mailArea", "驿站", UIType::Mail, {15.4f, 4}, 1, Ink::Jade, FeatureType::None, NotifyType::UnreadMail},
};

// Pines between the houses and at the ends of the rows.
constexpr glm::vec2 PinePositions[] = {{-26, 41}, {-8.5f, 41}, {8.5f, 41}, {26, 41}, {-12, 20},
                                       {0, 20},   {12, 20},    {-25, 20},  {25, 20}};
// Pines that fill the gap between the rows and the buttons on long phones. On other screens they would stand behind the
// buttons, so they aren't drawn there.
constexpr glm::vec2 OuterPinePositions[] = {{-43.5f, 41}, {43.5f, 41}, {-30, 20}, {30, 20}, {-22.2f, 6}, {22.2f, 6}};

class OuterPine : public Tree {
public:
    OuterPine() { height = 4.2f; }

private:
    void PaintWithCamera(Painter& painter, const Camera& camera) override {
        constexpr float MinExtraWidth = 94;  // on a screen of 19.5:9
        // Tested while painting rather than when the scene is built, so the trees follow the
        // current screen size.
        if (Screen::ExtraEdgeDistance().x >= MinExtraWidth) Tree::PaintWithCamera(painter, camera);
    }
};

// Called twice for a house that can be locked, once for each look. Both models get the same size,
// so the collider fits either.
GameObject* AddBuilding(GameObject* parent, const House& house, bool isOpen) {
    auto* building = GameObject::CreateWith<Building>(isOpen ? "open" : "closed", parent);
    building->text = house.signText;
    building->color = isOpen ? house.color : Theme::SecondaryText;
    building->isLocked = !isOpen;
    building->storeyCount = house.storeyCount;
    // Houses further back are built larger, which offsets part of the perspective. With one
    // storey, a house at z = 39 measures 8.74 by 5.77 metres and one at z = 4 only 6.64 by 4.72.
    building->size = {6.4f + house.position.y * 0.06f,
                      (house.storeyCount == 1 ? 4.6f : 6.4f) + house.position.y * 0.03f};
    return building->gameObject;
}

// The flag over the travelling merchant's house, visible while he is there.
void BuildMerchantHouse(Layout& ui, const House& house, GameObject* houseObj, const Collider& collider) {
    auto* controller = houseObj->Add<ShenMiShopController>();
    // Takes over the open model, so BuildHouse must have created it before. The closed one is made
    // here, because this house has no feature and thus no blackModel.
    controller->openHouseModel = houseObj->Get<ModelFeatureDisplay>()->model;
    controller->closedHouseModel = AddBuilding(houseObj, house, false);
    ui.At(0, 0, [&] {
        ui.Flag("市", 70, Ink::Gold);
        // Last refers to the flag just created, so no other widget may be added between the two
        // lines.
        controller->Hud = ui.Last();
        auto* follower = controller->Hud->Add<Follower>();
        follower->target = houseObj;
        // The house's origin is on the ground, so the collider's height puts the flag at the top
        // of the building.
        follower->offset = {0, collider.size.y, 0};
    });
}

void BuildHouse(MainCityManager& manager, Layout& ui, const House& house) {
    auto* display = GameObject::CreateWith<ModelFeatureDisplay>(house.name);
    GameObject* houseObj = display->gameObject;
    // The second coordinate of the table is the depth z, not the height.
    houseObj->localPosition = {house.position.x, 0, house.position.y};
    display->featureType = house.feature;
    display->model = AddBuilding(houseObj, house, true);
    if (house.feature != FeatureType::None) display->blackModel = AddBuilding(houseObj, house, false);
    const glm::vec2 buildingSize = display->model->Get<Building>()->size;
    auto* collider = houseObj->Add<Collider>();
    collider->shape = Collider::Shape::Box;
    collider->size = {buildingSize, 1};
    // Raised by half the height, because the box is placed by its centre. A house 5.77 metres high
    // gets its centre at 2.885, and the box reaches from the ground to the roof.
    collider->center = {0, buildingSize.y / 2, 0};
    // The collider's object is what gets clicked. If customOpen is null, the window is opened by
    // its type.
    manager.buildingEntries.push_back({houseObj, house.windowType, house.customOpen});
    if (house.name == std::string_view(MerchantHouseName)) BuildMerchantHouse(ui, house, houseObj, *collider);
    // What applies to every house has to stand above this line.
    if (house.notifyType == NotifyType::None) return;
    ui.At(0, 0, [&] {
        NotifyEntity::Add(ui, ui.Stack(1, 1, {}), house.notifyType);
        auto* follower = ui.Here()->Add<Follower>();
        follower->target = houseObj;
        // Puts the mark near the upper right corner of the building. For the mine, which measures
        // 8.74 by 5.77 metres, that is about 2.62 to the right and 5.48 up.
        follower->offset = glm::vec3(buildingSize * glm::vec2(0.3f, 0.95f), 0);
    });
}

// The paths on which slaves walk between the houses, one for each slave, front row first.
void BuildSlavePaths(Layout& ui) {
    auto* walkers = GameObject::CreateWith<CityWalkers>("Walkers");
    // Three streets, each just in front of a row of houses, with two sides make six paths.
    for (const float streetZ : {3.3f, 16.5f, 33.0f}) {
        for (const float side : {-1.0f, 1.0f}) {
            // The reference holds only until the next emplace_back, which may move the elements,
            // so it must not be kept beyond this round.
            CityWalkers::Street& street = walkers->streets.emplace_back();
            // The path leads outwards and then back almost to the middle. The first one on the
            // right goes through x = 5, 11, 17 and 2, with z at 3.5, 3.74, 3.98 and 3.38; the left
            // side mirrors x, so the paths of a street don't cross.
            for (const float distanceFromCenter : {5.0f, 11.0f, 17.0f, 2.0f}) {
                street.path.emplace_back(side * distanceFromCenter, 0, streetZ + 0.04f * distanceFromCenter);
            }
            ui.At(0, 0, [&] {
                ui.Background(Skin::Note, {.height = 30, .padding = 12, .crossAlign = Align::Middle},
                              [&] { street.nameLb = ui.Text("", 21, Theme::TextOnDark); });
                street.nameTag = ui.Last()->Add<Follower>();
                street.nameTag->screenOffset = {0, 5};  // a slave's name is at his feet: house names are above him
            });
        }
    }
}

// Dragging moves the camera sideways.
void BuildCamera() {
    constexpr glm::vec3 CameraPosition{0, 18, -26}, MaxCameraOffset{4, 0, 0};
    auto* camera = GameObject::CreateWith<Camera>("Main Camera")->gameObject;
    camera->localPosition = CameraPosition;
    // Comes after the position is set, since the direction depends on it.
    camera->LookAt({0, 3, 16});
    GameObject* leftBound = GameObject::Create("cameraLeft");
    GameObject* rightBound = GameObject::Create("cameraRight");
    // The bounds differ from the camera's position in x alone, so it can move from -4 to 4 while
    // height and depth stay the same.
    leftBound->localPosition = CameraPosition - MaxCameraOffset;
    rightBound->localPosition = CameraPosition + MaxCameraOffset;
    auto* dragControl = camera->Add<DragToMove>();
    dragControl->startTransform = leftBound;
    dragControl->endTransform = rightBound;
    auto* targetMover = camera->Add<MoveCameraToTarget>();
    // Uses the same bounds as dragging, so that both ways of moving share one range.
    targetMover->leftBound = leftBound;
    targetMover->rightBound = rightBound;
}

void BuildCityScene(MainCityManager& manager, Layout& ui) {
    BuildCamera();
    // The fog starts behind the front row: from the camera at z = -26, the rows at z = 4, 20 and
    // 39 are 30, 46 and 65 metres away in depth.
    GameObject::CreateWith<SceneRenderSetting>("Air")->fog = {.enabled = true, .start = 40, .end = 160};
    GameObject::CreateWith<Backdrop>("Mountains")->horizonY = 20;
    for (const House& house : Houses) BuildHouse(manager, ui, house);
    BuildSlavePaths(ui);
    // Each tree gets a seed of its own. The inner pines take 1 to 9 and the outer ones 10 to 15,
    // so changes to the outer list leave the inner trees as they are.
    int seed = 0;
    const auto placeTree = [&seed](Tree* tree, glm::vec2 position) {
        tree->seed = ++seed;
        tree->gameObject->localPosition = {position.x, 0, position.y};
    };
    for (const glm::vec2& position : PinePositions) placeTree(GameObject::CreateWith<Tree>("pine"), position);
    for (const glm::vec2& position : OuterPinePositions) placeTree(GameObject::CreateWith<OuterPine>("pine"), position);
}

// A row of the menu tables. The order of the optional fields differs from House: a row with a
// feature has to fill in notifyType and customOpen first.
struct MenuEntry {
    const char* name;
    const char* caption;
    UIType windowType;
    NotifyType notifyType = NotifyType::None;
    void (*customOpen)() = nullptr;
    FeatureType feature = FeatureType::None;
};

constexpr MenuEntry BottomMenu[] = {
    {"lordBtn", "主公", UIType::LordBeastWindow, NotifyType::BeastInfoNotify},
    {"fighterBtn", "武将", UIType::FighterList, NotifyType::FighterInfoNotify},
    {"ZhenFaBtn", "阵法", UIType::ZhenFaWindow, NotifyType::None, nullptr, FeatureType::ZhenXing},
    {"bagBtn", "背包", UIType::Bag},
    {"chestBtn", "宝箱", UIType::ChestWindow},  // placed so that a double tap hits no button of the opened window
    {"questBtn", "任务", UIType::MainTask, NotifyType::MainTaskCanFinish},
    {"dailyBtn", "日常", UIType::DailyTask, NotifyType::DailyTaskCanFinish},
    {"friendBtn", "好友", UIType::FriendWindow, NotifyType::HasOtherPlayerApplyU, nullptr, FeatureType::Friend},
    {"chatBtn", "聊天", UIType::ChatWindow, NotifyType::NewChat},
    {"AnnounceMentBtn", "公告", UIType::NoticeWindow},
    {"SettingBtn", "设置", UIType::SettingWindow},
};
constexpr MenuEntry LeftMenu[] = {
    {"signBtn", "签到", UIType::SighInWindow, NotifyType::CanSignToday},
    {"activityBtn", "活动", UIType::ActivityWindow, NotifyType::ActivityAward},
    {"MingJiangBtn", "名将", UIType::ActivityWindow, NotifyType::None, OpenFamousHeroes},
    {"rankBtn", "排行", UIType::AllRankWindow},
};
// The advertisement button must stay last, because BuildMenus puts its red dot on the last button
// created from this table.
constexpr MenuEntry RightMenu[] = {
    {"chargeBtn", "充值", UIType::ChargeWindow},
    {"ShouChongBtn", "首充", UIType::ShouChongWindow},
    {"ADTaskBtn", "广告", UIType::UIAdTaskWindow},
};

// Builds the button with its optional mark and lock, and registers it with the manager for the
// click. The button is returned so that the caller can add more to it.
GameObject* AddMenuButton(MainCityManager& manager, Layout& ui, const MenuEntry& entry) {
    GameObject* button = MenuSlip::Make(ui, entry.name, entry.caption)->gameObject;
    if (entry.notifyType != NotifyType::None) NotifyEntity::Add(ui, button, entry.notifyType);
    if (entry.feature != FeatureType::None) button->Add<MenuFeatureDisplay>()->featureType = entry.feature;
    manager.menuButtons.push_back({button, entry.windowType, entry.customOpen});
    return button;
}

void BuildMenus(MainCityManager& manager, Layout& ui) {
    constexpr float ColumnX = 594, ColumnTopY = 262;
    ui.AtEdge(Align::Start, Align::End, -129, -311, [&] {
        ui.Row({.gap = 34.5f}, [&] {
            for (const MenuEntry& entry : BottomMenu) AddMenuButton(manager, ui, entry);
        });
    });
    ui.AtEdge(Align::End, Align::End, 514, -307, [&] {
        GameObject* battleButton = ui.Button("出战", 216, 86);
        battleButton->name = "pveArea";
        battleButton->Get<Button>()->label->fontSize = 42;
        // Registered by hand, since this button is larger than the menu slips and doesn't come
        // from a table.
        manager.menuButtons.push_back({battleButton, UIType::BattleChoose});
    });

    const auto addColumn = [&](Align side, int count, const Layout::Build& build) {
        constexpr float ButtonHeight = 86, ButtonGap = 16;
        // The last button has no gap below it, so 4 buttons take 4 * 102 - 16 = 392. The column is
        // placed by its centre, here at 262 - 196 = 66, which gives columns of different lengths
        // the same top. ButtonHeight has to match the height of the slips.
        const float columnHeight = static_cast<float>(count) * (ButtonHeight + ButtonGap) - ButtonGap;
        ui.AtEdge(side, Align::Start, side == Align::Start ? -ColumnX : ColumnX, ColumnTopY - columnHeight / 2,
                  [&] { ui.Column({.gap = ButtonGap}, build); });
    };
    addColumn(Align::Start, std::size(LeftMenu), [&] {
        for (const MenuEntry& entry : LeftMenu) AddMenuButton(manager, ui, entry);
    });
    // The 2 stands for the buttons created by hand below. Without it, the column would sit 102 too
    // high.
    addColumn(Align::End, std::size(RightMenu) + 2, [&] {
        auto* menu = ui.Here()->Add<MainCityUiMenu>();
        GameObject* lastButton = nullptr;
        for (const MenuEntry& entry : RightMenu) lastButton = AddMenuButton(manager, ui, entry);
        menu->ADNotifyView = ui.RedDot(lastButton)->Add<NotifyView>();
        // This button and the next aren't added to menuButtons, so the manager attaches no click
        // to them; they are handed to MainCityUiMenu instead.
        menu->vipBtn = MenuSlip::Make(ui, "vipBtn", "VIP")->gameObject;
        MenuSlip* allFightersButton = MenuSlip::Make(ui, "buyAllFighterBtn", "全武将");
        allFightersButton->isRed = true;
        menu->buyAllFighterBtn = allFightersButton->gameObject;
    });
}

}  // namespace

static const SceneTemplate mainCity("MainCity", [] {
    UIRoot* root = UIRoot::Create();
    // Created before the houses and menus, which register their entries with it.
    auto* manager = GameObject::CreateWith<MainCityManager>("MainCityManager");
    Layout ui(*GameObject::Create("city", root->gameObject));
    ui.FullScreen();
    BuildCityScene(*manager, ui);
    BuildMenus(*manager, ui);
    // Below the scrolling notices.
    ui.AtEdge(Align::Middle, Align::Start, 0, 311, [&] { ui.Use("Prefabs/UI/UserInfoUI"); });
    ui.AtEdge(Align::Start, Align::End, -342, -236, [&] { ui.Use("Prefabs/UI/SimpleChatView"); });

    for (const WindowDefinition& row : WindowDefinitions()) {
        // The reference points into the map, where the first access adds a null pointer. Assigning
        // the new panel below therefore stores it for LoadWindows.
        Panel*& panel = manager->layers[row.layer];
        // Several windows can share a layer, which gets just one panel.
        if (panel) continue;
        panel = GameObject::CreateWith<Panel>("Panel_" + std::to_string(static_cast<int>(row.layer)), root->gameObject);
        panel->size = root->size;
        // The value of the layer serves as the depth, so renumbering the layers changes which
        // windows cover others.
        panel->depth = static_cast<int>(row.layer);
    }
    for (const char* tip : {"Prefabs/UI/SkillToolTip", "Prefabs/UI/ItemInfoToolTip"})
        Templates::Create(tip, root->gameObject);
    Templates::Create("Prefabs/UI/GuideViewManager", root->gameObject);
});
