#pragma once

#include "app/BaseGameEntity.h"

class RuleView;

// The controller of the main city.
class MainCityManager : public BaseGameEntity {
public:
    static MainCityManager* Instance();
    static void OnLogOut();  // no window to restore

    void OnLeaveScene();     // puts the windows away
    RuleView* RuleWindow();
    void OpenCharge();       // the charge window on its charge page
};
