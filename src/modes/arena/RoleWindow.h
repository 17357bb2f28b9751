#pragma once
#include "app/ui/FullScreenWindow.h"

class AwardObj;
class AwardRoleItem;

// The window with the daily rewards of all arena ranks, and with the reward for the player's own rank.
class RoleWindow : public FullScreenWindow {
public:
    Label* desc1 = nullptr;
    Label* desc2 = nullptr;
    std::vector<AwardObj*> awardList;
    List<AwardRoleItem>* grid = nullptr;

    void UpdateDisplay() override;
};
