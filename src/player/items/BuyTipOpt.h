#pragma once

#include <memory>

#include "app/ui/FullScreenWindow.h"

class BeastInfo;

// Buys a beast's food for diamonds. Part of the window that feeds beasts:
//
//     window.buyTipMenu = ui.Use<BuyTipOpt>("Prefabs/UI/BuyTipOpt");
//     buyTipMenu->Show(beast);
class BuyTipOpt : public FullScreenWindow {
public:
    Sprite* icon = nullptr;
    Label* itemNameLb = nullptr;
    Label* buyNumLb = nullptr;
    Amount* buyPriceLb = nullptr;
    Slider* slider = nullptr;
    GameObject* confirmBtn = nullptr;
    GameObject* cancelBtn = nullptr;
    int maxTotalNum = 20;

    using FullScreenWindow::Show;
    void Show(const std::shared_ptr<BeastInfo>& curInfo, Handler<> onBought = nullptr);

    // Buys `num` pieces of the beast's food for diamonds. If that isn't possible, tells the player why.
    static void Buy(BeastInfo& beast, int num, Handler<> onBought);

private:
    void OnCreate() override;
    void OnSliderChange();
    void OnConfirm();

    std::shared_ptr<BeastInfo> m_beast;
    Handler<> m_onBought;
    int totalNum = 1;  // largest number that the player can pay for
    int buyNum = 1;
};
