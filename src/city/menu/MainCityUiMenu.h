#pragma once

#include "app/BaseEventBody.h"
#include "app/NotifyManager.h"
#include "app/ui/UIType.h"
#include "net/ActionResult.h"
#include "platform/ui/Ui.h"

// The city's side menu: charging, activities, sign-in, ranks, rewarded videos, and the offer of all heroes at once.
class MainCityUiMenu : public Component {
public:
    static constexpr int MingJiangActivityId = 3;
    static constexpr int AllFighterPrice = 100;  // yuan
    static constexpr int AllFighterBagChargeId = 99;

    GameObject* chargeBtn = nullptr;
    GameObject* activityBtn = nullptr;
    GameObject* signBtn = nullptr;
    GameObject* vipBtn = nullptr;
    GameObject* rankBtn = nullptr;
    GameObject* MingJiangBtn = nullptr;
    GameObject* ADTaskBtn = nullptr;
    GameObject* buyAllFighterBtn = nullptr;
    NotifyView* ADNotifyView = nullptr;

private:
    void OnCreate() override;
    void OnDestroy() override;

    void OpenCharge(GameObject*);
    void OpenActivities(GameObject*);
    void OpenSign(GameObject*);
    void OpenRanks(GameObject*);
    void OpenAdTasks(GameObject*);
    void ClickOnBuyAllFighter(GameObject*);
    void OnBuyInfo(ActionResult* result);
    void OnWatchAdTaskSuccess(BaseEventBody&);
};

// A button on a template that opens one window of the city, once.
class IntoFeatureBtn : public Component {
public:
    UIType target = UIType::None;

private:
    void OnCreate() override;
    void OnClicked(GameObject*);
};
