#include "login/accounts/ChooseRoleWindow.h"

#include <algorithm>

#include "app/EngineUtils.h"
#include "app/EventManager.h"
#include "app/GameManager.h"

void ChooseRoleItem::OnCreate() {
    AddClick(gameObject, {this, &ChooseRoleItem::ClickOn});
}

void ChooseRoleItem::Show(const LoginRoleInfo& info) {
    role = std::make_shared<LoginRoleInfo>(info);
    NameLb->text = info.nickName;
    LvLb->text = "等级:" + std::to_string(info.roleLv);
    VipLb->text = EngineUtils::GetVipLvStr(info.vipLv);
    gameObject->SetActive(true);
}

void ChooseRoleItem::Hide() {
    role = nullptr;
    gameObject->SetActive(false);
}

void ChooseRoleItem::ClickOn(GameObject*) {
    if (role && GameManager::m_instance->BeginEntering())
        EventManager::QueueSimpleEvent(CustomEventType::ChooseRole, role);
}

void ChooseRoleWindow::OnCreate() {
    FullScreenWindow::OnCreate();
    EventManager::AddEventListener(CustomEventType::StartChooseRole, {this, &ChooseRoleWindow::OnStartChoose});
    EventManager::AddEventListener(CustomEventType::ChooseRole, {this, &ChooseRoleWindow::OnChosen});
    Hide();
}

void ChooseRoleWindow::OnStartChoose(BaseEventBody& info) {
    const auto list = info.eventData().Record<std::vector<LoginRoleInfo>>();
    if (!list || list->empty()) return;
    std::vector<LoginRoleInfo> roles = *list;
    std::stable_sort(roles.begin(), roles.end(),
                     [](const LoginRoleInfo& one, const LoginRoleInfo& other) { return one.roleLv > other.roleLv; });
    for (size_t i = 0; i < ItemList.size(); ++i) {
        if (i < roles.size()) {
            ItemList[i]->Show(roles[i]);
        } else {
            ItemList[i]->Hide();
        }
    }
    Show();
    Grid->Reposition();
}

static const Template<ChooseRoleItem> chooseRoleItem("Prefabs/UI/ChooseRoleItem", [](ChooseRoleItem& item, Layout& ui) {
    ui.Card(340, 84, Theme::Bad);
    ui.Row({.width = 310}, [&] {
        ui.Column([&] {
            item.NameLb = ui.Label(24, 190);
            item.LvLb = ui.Label(18, 190, Theme::Soft);
        });
        item.VipLb = ui.Label(20, 100, Theme::Cost);
        item.VipLb->alignment = Label::Alignment::Right;
    });
});

static const Template<ChooseRoleWindow> chooseRoleWindow("Prefabs/UI/ChooseRoleWindow", [](ChooseRoleWindow& window,
                                                                                           Layout& ui) {
    ui.Window(window, "选择角色", 800, 420);
    window.Grid = ui.Table(2, {.gap = 16}, [&] {
        window.ItemList = ui.Repeat(6, [&](int) { return ui.Use<ChooseRoleItem>("Prefabs/UI/ChooseRoleItem"); });
    });
});
