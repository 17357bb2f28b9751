#pragma once

#include "app/BaseEventBody.h"
#include "app/NotifyManager.h"
#include "app/ui/UIType.h"
#include "net/ActionResult.h"
#include "platform/ui/Ui.h"

// What the city's side menu does besides opening windows: it asks how things stand with payments and videos, and offers
// all heroes at once.
class MainCityUiMenu : public Component {
public:
    static constexpr int AllFighterPrice = 100;  // yuan
    static constexpr int AllFighterBagChargeId = 99;

    GameObject* vipBtn = nullptr;
    GameObject* buyAllFighterBtn = nullptr;
    NotifyView* ADNotifyView = nullptr;  // there are videos left to watch

    void ShowVideosLeft();

private:
    void OnCreate() override;

    void ClickOnBuyAllFighter(GameObject*);
    void OnBuyInfo(ActionResult* result);
    void OnWatchAdTaskSuccess(BaseEventBody&) { ShowVideosLeft(); }
};

// A button on a template that opens one window of the city, once.
class IntoFeatureBtn : public Component {
public:
    UIType target = UIType::None;

private:
    void OnCreate() override;
    void OnClicked(GameObject*);
};
