#pragma once

#include "app/ui/FullScreenWindow.h"

class VipDescWindow;
struct ChargeItemConfig;

// A heap of uncut diamonds that grows with the size of the offer.
class DiamondHeap : public Widget {
public:
    static constexpr int MaxDiamonds = 6;
    int diamondCount = 1;

    void Draw(Painter& painter) override;
};

// One offer: an amount of diamonds and its price.
class ChargeItem : public Component {
public:
    DiamondHeap* diamondHeap = nullptr;
    Label* diamondLb = nullptr;
    Label* tipLb = nullptr;
    GameObject* buyBtn = nullptr;

    void Show(const ChargeItemConfig* config);
    void StartCountDown(int seconds);  // time until this price has a double reward again; no server sends it yet

private:
    Routine CountDown(int seconds);
    void OnCreate() override;
    void OnBuyClick();

    const ChargeItemConfig* m_config = nullptr;
};

// The payment window, drawn as a merchant's booth. It shows the progress to the next VIP level and, below it, the
// offers or the benefits of the levels.
//
//     MainCityManager::Open<ChargeWindow>(false);  // opens the page of benefits
class ChargeWindow : public FullScreenWindow {
public:
    Label* currentVipLevelLb = nullptr;
    Label* nextVipLevelLb = nullptr;
    Label* tipLb = nullptr;
    ProgressBar* progressBar = nullptr;
    Label* progressLb = nullptr;
    GameObject* switchPageBtn = nullptr;
    ScrollView* productsPage = nullptr;
    List<ChargeItem>* itemList = nullptr;
    VipDescWindow* vipDescWindow = nullptr;

    void Init() override;
    void Show() override { Show(true); }
    void Show(bool openCharge);
    void UpdateDisplay() override;

private:
    void ShowProducts();
    void ShowPage(bool openCharge);
    void ClickOnSwitchPage();
};
