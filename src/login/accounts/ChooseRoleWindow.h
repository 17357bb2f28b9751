/*
 * Declares the page for choosing a role: a window that fills a fixed set of items from an event,
 * and the item, which shows one role and reports a tap on it.
 */
#pragma once

#include "app/BaseEventBody.h"
#include "app/ui/FullScreenWindow.h"
#include "login/accounts/LoginResponse.h"
#include "login/accounts/RoleChooseManager.h"

class ChooseRoleItem : public Component {
public:
    VerticalText* NameLb = nullptr;
    Label* LvLb = nullptr;
    Label* VipLb = nullptr;

    void Show(const LoginRoleInfo& info);
    void Hide();
    // Also false while the item has no role.
    bool IsFemale() const { return role && role->roleTypeId == RoleChooseManager::FemaleLordId; }

private:
    void OnCreate() override;
    void ClickOn();

    // Null while the item is hidden. It is shared with the event that a tap queues.
    std::shared_ptr<LoginRoleInfo> role;
};

// Chooses one of the account's roles, which are sorted by level, highest first.
class ChooseRoleWindow : public FullScreenWindow {
public:
    // Filled by the window's template, before any roles arrive.
    std::vector<ChooseRoleItem*> ItemList;
    Table* Grid = nullptr;

private:
    void OnCreate() override;
    void ShowRoles(BaseEventBody& info);
};
