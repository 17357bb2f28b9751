#include "app/NotifyManager.h"
#include "city/MainCityManager.h"
#include "city/menu/MainCityUiMenu.h"
#include "platform/field/Backdrop.h"
#include "platform/field/Building.h"
#include "platform/scene/Scenes.h"
#include "platform/scene/Touching.h"

namespace {

struct House {
    const char* name;
    const char* board;
    UIType opens;
    int storeys;
    Color color;
};

// The far row first, six houses each.
constexpr House Houses[] = {
    {"mineWorldArea", "矿山", UIType::MineWorld, 1, Ink::Gold},
    {"QunXiongArea", "群英会", UIType::QunXiongWindow, 2, Ink::Indigo},
    {"arenaArea", "演武场", UIType::Arena, 2, Ink::Red},
    {"lotteryArea", "招贤馆", UIType::Lottery, 2, Ink::Gold},
    {"surviveBattleArea", "护送", UIType::SurviveBattle, 1, Ink::Jade},
    {"guardBattleArea", "守城", UIType::GuardBattle, 2, Ink::Indigo},
    {"gangArea", "帮派", UIType::GangListWindow, 1, Ink::Jade},
    {"ShopArea", "商铺", UIType::Shop, 1, Ink::Red},
    {"bossBattleArea", "首领", UIType::SpecialBattleWindow, 1, Ink::Indigo},
    {"weaponBattleArea", "神兵", UIType::SpecialBattleWindow, 1, Ink::Red},
    {"ShenMiShopArea", "神秘商店", UIType::Shop, 1, Ink::Gold},
    {"mailArea", "驿站", UIType::Mail, 1, Ink::Jade},
};
constexpr int HousesInRow = 6;

void BuildField(MainCityManager& manager) {
    auto* camera = GameObject::With<Camera>("Main Camera");
    camera->gameObject->localPosition = {0, 18, -26};
    camera->gameObject->LookAt({0, 4, 16});
    GameObject::With<Backdrop>("Mountains");
    for (int i = 0; i < static_cast<int>(std::size(Houses)); ++i) {
        const House& house = Houses[i];
        const bool far = i < HousesInRow;
        const float apart = far ? 9.6f : 6.8f;
        auto* building = GameObject::With<Building>(house.name);
        building->text = house.board;
        building->color = house.color;
        building->storeys = house.storeys;
        building->size = far ? glm::vec2(7.2f, 3.4f + 1.4f * static_cast<float>(house.storeys)) : glm::vec2(5.6f, 4.4f);
        building->gameObject->localPosition = {(static_cast<float>(i % HousesInRow) - 2.5f) * apart, 0, far ? 28 : 11};
        auto* touch = building->gameObject->Add<Collider>();
        touch->shape = Collider::Shape::Box;
        touch->size = {building->size.x, building->size.y, 4};
        touch->center = {0, touch->size.y / 2, 0};
        manager.areas.emplace_back(building->gameObject, house.opens);
    }
}

struct MenuEntry {
    const char* name;
    const char* seal;
    const char* caption;
    UIType opens;
    NotifyType dot;
};

constexpr MenuEntry Menu[] = {
    {"lordBtn", "主", "主公", UIType::LordBeastWindow, NotifyType::BeastInfoNotify},
    {"fighterBtn", "武", "武将", UIType::FighterList, NotifyType::FighterInfoNotify},
    {"ZhenFaBtn", "阵", "阵法", UIType::ZhenFaWindow, NotifyType::None},
    {"bagBtn", "背", "背包", UIType::Bag, NotifyType::None},
    {"questBtn", "任", "任务", UIType::MainTask, NotifyType::MainTaskCanFinish},
    {"dailyBtn", "日", "日常", UIType::DailyTask, NotifyType::DailyTaskCanFinish},
    {"friendBtn", "好", "好友", UIType::FriendWindow, NotifyType::HasOtherPlayerApplyU},
    {"chestBtn", "箱", "宝箱", UIType::ChestWindow, NotifyType::None},
    {"chatBtn", "聊", "聊天", UIType::ChatWindow, NotifyType::NewChat},
    {"AnnounceMentBtn", "告", "公告", UIType::NoticeWindow, NotifyType::None},
    {"SettingBtn", "设", "设置", UIType::SettingWindow, NotifyType::None},
};

void BuildButtons(MainCityManager& manager, Layout& ui) {
    ui.At(-120, -300, [&] {
        ui.Row({.gap = 24}, [&] {
            for (const MenuEntry& entry : Menu) {
                GameObject* button = ui.SealButton(entry.seal, entry.caption, 52);
                button->name = entry.name;
                if (entry.dot != NotifyType::None) NotifyEntity::Add(ui, button, entry.dot);
                manager.buttons.emplace_back(button, entry.opens);
            }
        });
    });
    ui.At(525, -300, [&] {
        GameObject* battle = ui.Button("出战", 180, 62);
        battle->name = "pveArea";
        manager.buttons.emplace_back(battle, UIType::BattleChoose);
    });
}

void BuildSideMenu(Layout& ui) {
    auto* menu = ui.Here()->Add<MainCityUiMenu>();
    const auto entry = [&](const char* seal, const char* caption, const char* name) {
        GameObject* button = ui.SealButton(seal, caption, 46, Style::Plain);
        button->name = name;
        return button;
    };
    ui.At(-590, 30, [&] {
        ui.Column({.gap = 16, .across = Align::Middle}, [&] {
            menu->signBtn = entry("签", "签到", "signBtn");
            NotifyEntity::Add(ui, menu->signBtn, NotifyType::CanSignToday);
            menu->activityBtn = entry("活", "活动", "activityBtn");
            NotifyEntity::Add(ui, menu->activityBtn, NotifyType::ActivityAward);
            menu->MingJiangBtn = entry("名", "名将", "MingJiangBtn");
            menu->rankBtn = entry("榜", "排行", "rankBtn");
        });
    });
    ui.At(590, 30, [&] {
        ui.Column({.gap = 16, .across = Align::Middle}, [&] {
            menu->chargeBtn = entry("充", "充值", "chargeBtn");
            menu->vipBtn = entry("贵", "VIP", "vipBtn");
            menu->ADTaskBtn = entry("观", "广告任务", "ADTaskBtn");
            Label* dot = ui.Badge(menu->ADTaskBtn);
            menu->ADNotifyView = dot->gameObject->Parent()->Add<NotifyView>();
            menu->ADNotifyView->notifyNum = dot;
            menu->buyAllFighterBtn = entry("全", "全武将", "buyAllFighterBtn");
        });
    });
}

}  // namespace

static const SceneTemplate mainCity("MainCity", [] {
    UIRoot* root = UIRoot::Create();
    auto* manager = GameObject::With<MainCityManager>("MainCityManager");
    BuildField(*manager);

    Layout ui(*GameObject::Create("city", root->gameObject));
    ui.Screen();
    BuildButtons(*manager, ui);
    BuildSideMenu(ui);
    GameObject* bar = Templates::Create("Prefabs/UI/UserInfoUI", root->gameObject);
    bar->localPosition = {0, 318, 0};

    constexpr int Depths[MainCityManager::LayerCount] = {4, 9, 13, 15, 21, 26, 31, 41, 51};
    for (int layer = 0; layer < MainCityManager::LayerCount; ++layer) {
        auto* panel = GameObject::With<Panel>("Panel_" + std::to_string(Depths[layer]), root->gameObject);
        panel->size = root->size;
        panel->depth = Depths[layer];
        manager->layers[static_cast<size_t>(layer)] = panel;
    }
});
