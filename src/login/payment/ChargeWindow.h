#pragma once

#include "app/ui/FullScreenWindow.h"

class VipDescWindow;
struct ChargeItemConfig;

// Uncut diamonds on the merchant's board: the more, the higher they lie.
class DiamondHeap : public Widget {
public:
    static constexpr int Largest = 6;
    int amount = 1;

    void Draw(Painter& painter) override;
};

// So many diamonds for so much money.
class ChargeItem : public Component {
public:
    DiamondHeap* heap = nullptr;
    Label* diamondLb = nullptr;
    Label* tipLb = nullptr;
    GameObject* buyBtn = nullptr;

    void Show(const ChargeItemConfig* config);
    void StartCountDown(int seconds);  // until this price brings double again; no server tells of such times yet

private:
    Routine CountDown(int seconds);
    void OnCreate() override;
    void OnClicked(GameObject*);

    const ChargeItemConfig* m_config = nullptr;
};

// A merchant's booth: how far the player is on the way to the next VIP level, and below it what can be bought or what
// the levels bring.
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
    void UpdateDisplay() override;

private:
    void ShowProducts();
    void ShowPage(bool openCharge);
    void ClickOnPage(GameObject*);
};
