#pragma once

#include <memory>

#include "app/ui/FullScreenWindow.h"
#include "app/util/DoubleTapGuard.h"

class ActionResult;
class AttrDisplay;
struct ItemInfo;

// Chooses how many of an item to sell.
class SellItemWindow : public FullScreenWindow {
public:
    Sprite* icon = nullptr;
    Label* nameLb = nullptr;
    Amount* price = nullptr;
    Label* sellNumLb = nullptr;
    Amount* totalPrice = nullptr;
    GameObject* sellBtn = nullptr;
    GameObject* addBtn = nullptr;
    GameObject* minusBtn = nullptr;
    GameObject* maxBtn = nullptr;

    void Init() override;
    void Show() override;
    void UpdateDisplay() override;
    void Show(const std::shared_ptr<ItemInfo>& info);

private:
    void SetSellNum(int num);
    void ClickOnAdd();
    void ClickOnMinus();
    void ClickOnMax();
    void ClickOnSell();
    void OnSold();

    std::shared_ptr<ItemInfo> curInfo;
    int curSellNum = 1;
    int m_ownNumBeforeSale = 0;  // number of owned items when the sale request was sent
    DoubleTapGuard m_saleGuard;
};

// The details of an item: its description and buttons to use or sell it. A page of the bag window.
class ItemDetailWindow : public Component {
public:
    Sprite* icon = nullptr;
    Label* nameLb = nullptr;
    Label* numLb = nullptr;
    Label* descLb = nullptr;
    GameObject* itemSourceObj = nullptr;  // visible if a text says where to get the item
    Label* itemSourceLb = nullptr;
    Amount* price = nullptr;
    AttrDisplay* attrDisplay = nullptr;
    GameObject* bigSellBtn = nullptr;
    GameObject* sellBtn = nullptr;
    GameObject* useBtn = nullptr;
    SellItemWindow* sellWindow = nullptr;

    static ItemDetailWindow* Build(Layout& ui, float height);

    void Init();
    void Show(const std::shared_ptr<ItemInfo>& info);
    void Hide();

private:
    void ClickOnSell();
    void ClickOnUse();

    std::shared_ptr<ItemInfo> curInfo;
};
