#pragma once

#include "app/NotifyManager.h"
#include "net/ActionResult.h"
#include "platform/ui/Ui.h"

// The city's side menu. Besides opening windows, it loads the state of payments and videos, and sells the bundle of all
// heroes.
class MainCityUiMenu : public Component {
public:
    static constexpr int AllFighterPriceYuan = 100;  // in yuan
    static constexpr int AllFighterBagChargeId = 99;

    GameObject* vipBtn = nullptr;
    GameObject* buyAllFighterBtn = nullptr;
    NotifyView* ADNotifyView = nullptr;  // visible while videos are left to watch

    void ShowRemainingVideos();

private:
    void OnCreate() override;

    void ClickOnBuyAllFighter();
    void OnBundleInfoLoaded(ActionResult* result);
    void OnWatchAdTaskSuccess() { ShowRemainingVideos(); }
};
