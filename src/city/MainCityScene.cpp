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

struct House {
    const char* name;
    const char* board;
    UIType opens;
    glm::vec2 place;  // x and z in metres
    int storeys;
    Color color;
    FeatureType feature = FeatureType::None;
    NotifyType dot = NotifyType::None;
    void (*open)() = nullptr;  // opens the window; null: it is opened by its type
};

constexpr const char* ShenMiShop = "ShenMiShopArea";
constexpr NotifyType FromLeague = NotifyType::QunXiongAward;
constexpr NotifyType FromMines = NotifyType::UnreadMineBattleMail | NotifyType::UnreadMineRewardMail;

void OpenShop() {
    ShopView::Open(ShopType::NormalShop);
}
void OpenShenMiShop() {
    ShopView::Open(ShopType::ShenMiShop);
}
void OpenFamousHeroes() {
    if (auto* window = MainCityManager::Window<ActivityWindow>()) {
        window->ShowSpecifyActivity(ActivityWindow::FamousHeroes);
    }
}

// Three rows of houses, sorted from back to front.
constexpr House Houses[] = {
    {"mineWorldArea", "矿山", UIType::MineWorld, {-17.5f, 39}, 1, Ink::Gold, FeatureType::MineWorld, FromMines},
    {"QunXiongArea", "群英会", UIType::QunXiongWindow, {0, 39}, 2, Ink::Indigo, FeatureType::QunXiong, FromLeague},
    {"surviveBattleArea", "护送", UIType::SurviveBattle, {17.5f, 39}, 1, Ink::Jade, FeatureType::SurviveBattle},
    {"gangArea", "帮派", UIType::GangListWindow, {-18, 20}, 1, Ink::Jade, FeatureType::Gang},
    {"arenaArea", "竞技场", UIType::Arena, {-6, 20}, 2, Ink::Red, FeatureType::Arena},
    {"lotteryArea", "招贤馆", UIType::Lottery, {6, 20}, 2, Ink::Gold, FeatureType::None, NotifyType::FreeLottery},
    {"guardBattleArea", "守城", UIType::GuardBattle, {18, 20}, 1, Ink::Indigo, FeatureType::GuardBattle},
    {"ShopArea", "珍宝阁", UIType::Shop, {-15.4f, 4}, 1, Ink::Red, FeatureType::None, NotifyType::None, OpenShop},
    {"bossBattleArea", "首领", UIType::BossBattle, {-7.7f, 4}, 1, Ink::Indigo, FeatureType::BossBattle},
    {ShenMiShop, "神秘商店", UIType::Shop, {0, 4}, 1, Ink::Gold, FeatureType::None, NotifyType::None, OpenShenMiShop},
    {"weaponBattleArea", "神兵", UIType::WeaponBattle, {7.7f, 4}, 1, Ink::Red, FeatureType::WeaponBattle},
    {"mailArea", "驿站", UIType::Mail, {15.4f, 4}, 1, Ink::Jade, FeatureType::None, NotifyType::UnreadMail},
};

// Pines between the houses and at the ends of the rows.
constexpr glm::vec2 Pines[] = {{-26, 41}, {-8.5f, 41}, {8.5f, 41}, {26, 41}, {-12, 20},
                               {0, 20},   {12, 20},    {-25, 20},  {25, 20}};
// Pines that fill the gap between the rows and the buttons on long phones. On other screens they would stand behind the
// buttons, so they aren't drawn there.
constexpr glm::vec2 OuterPines[] = {{-43.5f, 41}, {43.5f, 41}, {-30, 20}, {30, 20}, {-22.2f, 6}, {22.2f, 6}};

class OuterPine : public Tree {
public:
    OuterPine() { height = 4.2f; }

private:
    void PaintSeen(Painter& painter, const Camera& camera) override {
        constexpr float Room = 94;  // on a screen of 19.5:9
        if (Screen::Outward().x >= Room) Tree::PaintSeen(painter, camera);
    }
};

GameObject* BuildWalls(GameObject* place, const House& house, bool isOpen) {
    auto* building = GameObject::With<Building>(isOpen ? "open" : "closed", place);
    building->text = house.board;
    building->color = isOpen ? house.color : Theme::Soft;
    building->isShut = !isOpen;
    building->storeys = house.storeys;
    building->size = {6.4f + house.place.y * 0.06f, (house.storeys == 1 ? 4.6f : 6.4f) + house.place.y * 0.03f};
    return building->gameObject;
}

// The flag over the travelling merchant's house, visible while he is there.
void BuildMarker(Layout& ui, const House& house, GameObject* place, Collider& touch) {
    auto* controller = place->Add<ShenMiShopController>();
    controller->openHouse = place->Get<ModelFeatureDisplay>()->model;
    controller->shutHouse = BuildWalls(place, house, false);
    controller->ShenMiCollider = &touch;
    ui.At(0, 0, [&] {
        ui.Flag("市", 70, Ink::Gold);
        controller->Hud = ui.Last();
        auto* follower = controller->Hud->Add<Follower>();
        follower->target = place;
        follower->offset = {0, touch.size.y, 0};
    });
}

void BuildHouse(MainCityManager& manager, Layout& ui, const House& house) {
    auto* display = GameObject::With<ModelFeatureDisplay>(house.name);
    GameObject* place = display->gameObject;
    place->localPosition = {house.place.x, 0, house.place.y};
    display->featureType = house.feature;
    display->model = BuildWalls(place, house, true);
    if (house.feature != FeatureType::None) display->blackModel = BuildWalls(place, house, false);
    const glm::vec2 size = display->model->Get<Building>()->size;
    auto* touch = place->Add<Collider>();
    touch->shape = Collider::Shape::Box;
    touch->size = {size, 1};
    touch->center = {0, size.y / 2, 0};
    manager.areas.push_back({place, house.opens, house.open});
    if (house.name == ShenMiShop) BuildMarker(ui, house, place, *touch);
    if (house.dot == NotifyType::None) return;
    ui.At(0, 0, [&] {
        NotifyEntity::Add(ui, ui.Stack(1, 1, {}), house.dot);
        auto* follower = ui.Here()->Add<Follower>();
        follower->target = place;
        follower->offset = glm::vec3(size * glm::vec2(0.3f, 0.95f), 0);
    });
}

// The paths on which slaves walk between the houses, one for each slave, front row first.
void BuildStreets(Layout& ui) {
    auto* walkers = GameObject::With<CityWalkers>("Walkers");
    for (const float depth : {3.3f, 16.5f, 33.0f}) {
        for (const float side : {-1.0f, 1.0f}) {
            CityWalkers::Street& street = walkers->streets.emplace_back();
            for (const float aside : {5.0f, 11.0f, 17.0f, 2.0f}) {
                street.path.emplace_back(side * aside, 0, depth + 0.04f * aside);
            }
            ui.At(0, 0, [&] {
                ui.Ground(Skin::Note, {.height = 30, .padding = 12, .across = Align::Middle},
                          [&] { street.name = ui.Text("", 21, Theme::OnDark); });
                street.hud = ui.Last()->Add<Follower>();
                street.hud->screenOffset = {0, 5};  // a slave's name is at his feet: house names are above him
            });
        }
    }
}

// Dragging moves the camera sideways.
void BuildCamera() {
    constexpr glm::vec3 Place{0, 18, -26}, Reach{4, 0, 0};
    auto* camera = GameObject::With<Camera>("Main Camera")->gameObject;
    camera->localPosition = Place;
    camera->LookAt({0, 3, 16});
    GameObject* left = GameObject::Create("cameraLeft");
    GameObject* right = GameObject::Create("cameraRight");
    left->localPosition = Place - Reach;
    right->localPosition = Place + Reach;
    auto* drag = camera->Add<DragToMove>();
    drag->startTransform = left;
    drag->endTransform = right;
    auto* glide = camera->Add<MoveCameraToTarget>();
    glide->leftBound = left;
    glide->rightBound = right;
}

void BuildField(MainCityManager& manager, Layout& ui) {
    BuildCamera();
    GameObject::With<SceneRenderSetting>("Air")->fog = {.enabled = true, .start = 40, .end = 160};
    GameObject::With<Backdrop>("Mountains")->horizon = 20;
    for (const House& house : Houses) BuildHouse(manager, ui, house);
    BuildStreets(ui);
    int seed = 0;
    const auto plant = [&seed](Tree* pine, glm::vec2 place) {
        pine->seed = ++seed;
        pine->gameObject->localPosition = {place.x, 0, place.y};
    };
    for (const glm::vec2& place : Pines) plant(GameObject::With<Tree>("pine"), place);
    for (const glm::vec2& place : OuterPines) plant(GameObject::With<OuterPine>("pine"), place);
}

struct Entry {
    const char* name;
    const char* caption;
    UIType opens;
    NotifyType dot = NotifyType::None;
    void (*open)() = nullptr;
    FeatureType feature = FeatureType::None;
};

constexpr Entry Menu[] = {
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
constexpr Entry LeftMenu[] = {
    {"signBtn", "签到", UIType::SighInWindow, NotifyType::CanSignToday},
    {"activityBtn", "活动", UIType::ActivityWindow, NotifyType::ActivityAward},
    {"MingJiangBtn", "名将", UIType::ActivityWindow, NotifyType::None, OpenFamousHeroes},
    {"rankBtn", "排行", UIType::AllRankWindow},
};
constexpr Entry RightMenu[] = {
    {"chargeBtn", "充值", UIType::ChargeWindow},
    {"ShouChongBtn", "首充", UIType::ShouChongWindow},
    {"ADTaskBtn", "广告", UIType::UIAdTaskWindow},
};

GameObject* AddEntry(MainCityManager& manager, Layout& ui, const Entry& entry) {
    GameObject* button = MenuSlip::Make(ui, entry.name, entry.caption)->gameObject;
    if (entry.dot != NotifyType::None) NotifyEntity::Add(ui, button, entry.dot);
    if (entry.feature != FeatureType::None) button->Add<SlipFeatureDisplay>()->featureType = entry.feature;
    manager.buttons.push_back({button, entry.opens, entry.open});
    return button;
}

void BuildMenus(MainCityManager& manager, Layout& ui) {
    constexpr float Side = 594, Top = 262;
    ui.AtEdge(Align::Start, Align::End, -129, -311, [&] {
        ui.Row({.gap = 34.5f}, [&] {
            for (const Entry& entry : Menu) AddEntry(manager, ui, entry);
        });
    });
    ui.AtEdge(Align::End, Align::End, 514, -307, [&] {
        GameObject* battle = ui.Button("出战", 216, 86);
        battle->name = "pveArea";
        battle->Get<Button>()->label->fontSize = 42;
        manager.buttons.push_back({battle, UIType::BattleChoose});
    });

    const auto column = [&](Align side, int count, const Layout::Build& build) {
        constexpr float Height = 86, Gap = 16;
        const float height = static_cast<float>(count) * (Height + Gap) - Gap;
        ui.AtEdge(side, Align::Start, side == Align::Start ? -Side : Side, Top - height / 2,
                  [&] { ui.Column({.gap = Gap}, build); });
    };
    column(Align::Start, std::size(LeftMenu), [&] {
        for (const Entry& entry : LeftMenu) AddEntry(manager, ui, entry);
    });
    column(Align::End, std::size(RightMenu) + 2, [&] {
        auto* menu = ui.Here()->Add<MainCityUiMenu>();
        GameObject* last = nullptr;
        for (const Entry& entry : RightMenu) last = AddEntry(manager, ui, entry);
        menu->ADNotifyView = ui.Dot(last)->Add<NotifyView>();
        menu->vipBtn = MenuSlip::Make(ui, "vipBtn", "VIP")->gameObject;
        MenuSlip* allFighters = MenuSlip::Make(ui, "buyAllFighterBtn", "全武将");
        allFighters->isRed = true;
        menu->buyAllFighterBtn = allFighters->gameObject;
    });
}

}  // namespace

static const SceneTemplate mainCity("MainCity", [] {
    UIRoot* root = UIRoot::Create();
    auto* manager = GameObject::With<MainCityManager>("MainCityManager");
    Layout ui(*GameObject::Create("city", root->gameObject));
    ui.Screen();
    BuildField(*manager, ui);
    BuildMenus(*manager, ui);
    // Below the scrolling notices.
    ui.AtEdge(Align::Middle, Align::Start, 0, 311, [&] { ui.Use("Prefabs/UI/UserInfoUI"); });
    ui.AtEdge(Align::Start, Align::End, -342, -236, [&] { ui.Use("Prefabs/UI/SimpleChatView"); });

    for (const WindowRow& row : WindowRows()) {
        Panel*& panel = manager->layers[row.layer];
        if (panel) continue;
        panel = GameObject::With<Panel>("Panel_" + std::to_string(static_cast<int>(row.layer)), root->gameObject);
        panel->size = root->size;
        panel->depth = static_cast<int>(row.layer);
    }
    for (const char* tip : {"Prefabs/UI/SkillToolTip", "Prefabs/UI/ItemInfoToolTip"})
        Templates::Create(tip, root->gameObject);
    Templates::Create("Prefabs/UI/GuideViewManager", root->gameObject);
});
