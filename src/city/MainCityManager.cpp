#include "city/MainCityManager.h"

#include "app/ui/FullScreenWindow.h"
#include "app/ui/UiCacheMgr.h"

MainCityManager* MainCityManager::Instance() { return FindComponent<MainCityManager>(); }
void MainCityManager::OnLogOut() {}

void MainCityManager::OnLeaveScene() {
    if (UiCacheMgr::Instance()) UiCacheMgr::Instance()->BackAllUi();
}

RuleView* MainCityManager::RuleWindow() {
    UIRoot* root = UIRoot::Current();
    return root && UiCacheMgr::Instance() ? UiCacheMgr::Instance()->GetUi<RuleView>(UIType::RuleView, root->gameObject)
                                          : nullptr;
}

void MainCityManager::OpenCharge() {}
