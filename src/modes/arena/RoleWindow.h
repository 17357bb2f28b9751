#pragma once
#include "app/ui/FullScreenWindow.h"

class AwardObj;
class AwardRoleItem;

// What the ranks of the arena earn every day, and the player's own.
class RoleWindow : public FullScreenWindow {
public:
    Label* desc1 = nullptr;
    Label* desc2 = nullptr;
    std::vector<AwardObj*> awardList;
    List<AwardRoleItem>* grid = nullptr;

    void UpdateDisplay() override;
};
