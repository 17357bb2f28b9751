/*
 * Lets the player pick a role after a login. The window hides itself when created and waits for a
 * StartChooseRole event, whose list of roles it spreads over a fixed set of items. A tap on an
 * item queues a ChooseRole event with its role; the window reacts by hiding, and LoginManager by
 * entering the game. The templates at the end build the widgets and assign the pointers that the
 * methods use.
 */
#include "login/accounts/ChooseRoleWindow.h"

#include <algorithm>

#include "app/EngineUtils.h"
#include "app/EventManager.h"
#include "app/texts/TextManger.h"
#include "game/GameManager.h"
#include "login/accounts/scenery/GateYard.h"
#include "platform/ui/Garden.h"
#include "platform/ui/Painting.h"

void ChooseRoleItem::OnCreate() {
    AddClick(gameObject, {this, &ChooseRoleItem::ClickOn});
}

void ChooseRoleItem::Show(const LoginRoleInfo& info) {
    // Makes a copy, because the caller's list is gone after ShowRoles. The shared pointer can
    // later travel with the event.
    role = std::make_shared<LoginRoleInfo>(info);
    NameLb->text = info.nickName;
    LvLb->text = TextManger::Lv + std::to_string(info.roleLv);
    VipLb->text = EngineUtils::GetVipLvStr(info.vipLv);
    gameObject->SetActive(true);
}

void ChooseRoleItem::Hide() {
    // Without a role, ClickOn does nothing and IsFemale is false.
    role = nullptr;
    gameObject->SetActive(false);
}

void ChooseRoleItem::ClickOn() {
    // The role is tested first, so that an item without one doesn't begin entering the game. If
    // BeginEnteringGame refuses, no event is queued.
    if (role && GameManager::m_instance->BeginEnteringGame())
        EventManager::QueueSimpleEvent(CustomEventType::ChooseRole, role);
}

void ChooseRoleWindow::OnCreate() {
    FullScreenWindow::OnCreate();
    // Has to be added here and not when the window opens, since this event is what opens it.
    EventManager::AddEventListener(CustomEventType::StartChooseRole, {this, &ChooseRoleWindow::ShowRoles});
    EventManager::AddEventListener(CustomEventType::ChooseRole, {this, &ChooseRoleWindow::Hide});
    Hide();
}

void ChooseRoleWindow::ShowRoles(BaseEventBody& info) {
    const auto list = info.eventData().Record<std::vector<LoginRoleInfo>>();
    // LoginManager sends this event only for two or more roles, as it handles none and one itself.
    // A missing or empty list leaves the window as it is.
    if (!list || list->empty()) return;
    // Sorts a copy, as the list belongs to the event.
    std::vector<LoginRoleInfo> roles = *list;
    // Roles of equal level keep the order of the list: levels 5, 9, 5 become 9, then the first 5,
    // then the second.
    std::stable_sort(roles.begin(), roles.end(),
                     [](const LoginRoleInfo& one, const LoginRoleInfo& other) { return one.roleLv > other.roleLv; });
    // Runs over the items and not the roles, so that items left from an earlier list are hidden.
    // With six items and two roles, the last four are hidden. With more roles than items, those of
    // the lowest level get none, which is why the sorting comes first.
    for (size_t i = 0; i < ItemList.size(); ++i) {
        if (i < roles.size()) {
            ItemList[i]->Show(roles[i]);
        } else {
            ItemList[i]->Hide();
        }
    }
    Show();
}

// Each role of the account is a lord in front of the gate, below his banner.
static constexpr glm::vec2 RoleBannerSize(156, 320);

static const Template<ChooseRoleItem> chooseRoleItem("Prefabs/UI/ChooseRoleItem", [](ChooseRoleItem& item, Layout& ui) {
    // Coordinates start at the centre of the item and y points up, so the foot of the pole is at
    // -560 / 2 + 80 = -200. The banner's centre, 292 above it, is at 92.
    constexpr float ItemWidth = 186, ItemHeight = 560, PoleBottomY = -ItemHeight / 2 + 80;
    ui.Size(ItemWidth, ItemHeight);
    ui.Stack(ItemWidth, ItemHeight, [&] {
        // The painting asks for the role each time it is drawn, since this template runs before
        // Show has set one.
        ui.Add<Painting>(ItemWidth, ItemHeight)->paint = [&item](Painter& painter) {
            const bool isFemale = item.IsFemale();
            Garden::DrawPole(painter, {-84, PoleBottomY}, 470, 10);
            painter.Ellipse({0, PoleBottomY - 4}, {110, 34}, Color::Bytes(255, 226, 140, 200),
                            Color::Bytes(255, 226, 140, 0));
            painter.Push({0, PoleBottomY + 54});
            Ink::DrawDisc(painter, {.signColor = isFemale ? Ink::Indigo : Ink::Red}, 58, "主");
            painter.Pop();
        };
        ui.At(0, PoleBottomY + 292, [&] {
            ui.Stack(RoleBannerSize.x, RoleBannerSize.y, [&] {
                auto* banner = ui.Add<Painting>(RoleBannerSize.x, RoleBannerSize.y);
                banner->isDark = true;
                banner->paint = [&item](Painter& painter) {
                    // Moves the origin from the centre to the upper left corner of the banner,
                    // (-78, 160), for the cloth.
                    painter.Push({-RoleBannerSize.x / 2, RoleBannerSize.y / 2});
                    Garden::DrawCloth(painter, RoleBannerSize, item.IsFemale() ? Ink::Indigo : Ink::Red,
                                      item.IsFemale());
                    painter.Pop();
                };
                item.NameLb = ui.VerticalText(50, RoleBannerSize.y - 50, Color::Bytes(255, 238, 200));
            });
        });
        ui.At(0, PoleBottomY - 34, [&] { item.LvLb = ui.CenteredLabel(25, ItemWidth); });
        ui.At(0, PoleBottomY - 68, [&] {
            ui.Background(Skin::Note, {.padding = 5},
                          [&] { item.VipLb = ui.CenteredLabel(18, 84, Color::Bytes(255, 214, 122)); });
        });
    });
});

static const Template<ChooseRoleWindow> chooseRoleWindow("Prefabs/UI/ChooseRoleWindow", [](ChooseRoleWindow& window,
                                                                                           Layout& ui) {
    ui.FullScreen(window, [&] {
        auto* background = ui.Add<GateYard>(Screen::Full, Screen::Full);
        background->hidesHeroes = true;
        ui.At(0, 322, [&] { ui.Text("选择角色", 34); });
        ui.At(0, -20, [&] {
            window.Grid = ui.Table(0, {.gap = 14}, [&] {
                // The items are created once and reused for each list. Their number is the limit
                // of roles that can be shown.
                window.ItemList =
                    ui.Repeat(6, [&](int) { return ui.Use<ChooseRoleItem>("Prefabs/UI/ChooseRoleItem"); });
            });
        });
        ui.CornerButtons(window.closeBtn);
    });
});
