#pragma once

#include "app/BaseEventBody.h"
#include "platform/ui/Ui.h"

// The bar at the top of the city with the player's name, level and currencies. It refreshes stamina when it
// regenerates, and offers more for a video or diamonds.
class UserInfoUI : public BaseGameEntity {
public:
    int BuyStrengthNum = 120;
    Sprite* portraitSp = nullptr;
    Label* nameLb = nullptr;
    Label* lordLvLb = nullptr;
    ProgressBar* lordExpBar = nullptr;
    Label* goldLb = nullptr;
    Label* diamondLb = nullptr;
    Label* strengthLb = nullptr;
    TweenScale* goldTween = nullptr;
    TweenScale* diamondTween = nullptr;
    TweenScale* strengthTween = nullptr;
    GameObject* bar = nullptr;
    GameObject* exchangeGoldBtn = nullptr;
    GameObject* getDiamondBtn = nullptr;
    GameObject* buyStrengthBtn = nullptr;

private:
    void Init() override;
    void Despose() override;

    void UpdateDisplay();
    void ShowStrength();
    void ShowLord();
    void CountDownStrength();
    Routine RequestStrengthWhenRefilled();

    void OnCurrencyChange(BaseEventBody& info);
    void OnStrengthChange();
    void OnIconChange();

    void ClickOnBar();
    void ClickOnDiamond();
    void ClickOnGold();
    void ClickOnStrength();

    RoutineHandle strengthRefreshCo;
};
