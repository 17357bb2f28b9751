#pragma once

#include "app/ui/FullScreenWindow.h"

class VipDescWindow;
struct ChargeItemConfig;

// So many diamonds for so much money.
class ChargeItem : public Component {
public:
    Sprite* icon = nullptr;  // the more, the larger
    Label* diamondLb = nullptr;
    Label* tipLb = nullptr;
    GameObject* buyBtn = nullptr;

    void Show(const ChargeItemConfig* config);

private:
    void OnCreate() override;
    void OnClicked(GameObject*);

    const ChargeItemConfig* m_config = nullptr;
};

// How far the player is on the way to the next VIP level, and below it what can be bought or what the levels bring.
//
//     MainCityManager::Open<ChargeWindow>(false);  // on what the levels bring
class ChargeWindow : public FullScreenWindow {
public:
    Label* curLvLb = nullptr;
    Label* nextLvLb = nullptr;
    Label* tipLb = nullptr;
    ProgressBar* progressBar = nullptr;
    Label* progressLb = nullptr;
    GameObject* pageBtn = nullptr;
    ScrollView* chargePage = nullptr;
    List<ChargeItem>* itemList = nullptr;
    VipDescWindow* vipDescWindow = nullptr;

    void Init() override;
    void Show() override { Show(true); }
    void Show(bool openCharge);

private:
    void UpdateDisplay();
    void ShowProducts();
    void ShowPage(bool openCharge);
    void ClickOnPage(GameObject*);
};
