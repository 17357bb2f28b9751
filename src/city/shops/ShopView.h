#pragma once

#include "app/ui/FullScreenWindow.h"
#include "city/shops/ShopViewModel.h"

class ActionResult;
class AttrDisplay;
class ShelfTimber;
class ShopBoard;
class ShopScene;

// An item for sale on the shop's shelf. The whole stack is bought at once; the price is on a tag above it.
class ShopItemView : public Widget {
public:
    Sprite* icon = nullptr;
    Amount* cost = nullptr;
    Label* nameNumLb = nullptr;
    Label* soldOut = nullptr;
    Glow* chosen = nullptr;
    float ceiling = 120;

    void Show(const ShopItemInfo& info, bool isChosen);

    std::optional<bool> IsDarkAt(glm::vec2 place) const override { return place.y < 0; }
    void Draw(Painter& painter) override;
};

// One part of the shelf, with an upper and a lower item.
class ShopBay : public Component {
public:
    ShelfTimber* timber = nullptr;
    ShopItemView* upper = nullptr;
    ShopItemView* lower = nullptr;

    void Arrange(int number);
};

// The purchase dialog for the selected item.
class BuyShopItemView : public FullScreenWindow {
public:
    Sprite* icon = nullptr;
    Label* nameLb = nullptr;
    Label* descLb = nullptr;
    Label* owenNumLb = nullptr;
    AttrDisplay* itemAttr = nullptr;
    GameObject* buyBtn = nullptr;
    Amount* cost = nullptr;

    void Init() override;
    using FullScreenWindow::Show;
    void Show(ShopType shop, int itemTypeId);
    void UpdateDisplay() override;  // closes the dialog if the item is no longer for sale
    void FetchAnew() override {}    // does nothing, since the shop reloads its goods and then updates this dialog
    int CurChoosed() const { return IsShown() ? m_itemTypeId : 0; }

private:
    const ShopItemInfo* Goods() const;
    void OnBuyBtn(GameObject*);

    ShopType m_shop{};
    int m_itemTypeId = 0;
};

// The window for all types of shops:
//     ShopView::Open(ShopType::ArenaShop);
class ShopView : public FullScreenWindow {
public:
    ShopScene* scene = nullptr;
    ShopBoard* title = nullptr;
    Amount* held = nullptr;   // player's balance in the currency for restocking
    Amount* other = nullptr;  // player's balance in the goods' currency, if it isn't the one for restocking
    GameObject* refreshBtn = nullptr;
    Amount* refreshCost = nullptr;
    Widget* besideShelf = nullptr;  // the space between the edge of the screen and the shelf
    List<ShopBay>* itemTable = nullptr;
    BuyShopItemView* buyItemView = nullptr;

    // Works in every scene. The goods are loaded when a shop is first opened.
    static void Open(ShopType type);
    // The instance of the current scene, or null.
    static ShopView* Current();

    void Init() override;
    void Show() override { Show(ShopType::NormalShop); }
    void Show(ShopType type);
    void UpdateDisplay() override;  // closes the shop if the travelling merchant has left
    void FetchAnew() override { Fetch(m_type); }
    void Hide() override;

private:
    void Fetch(ShopType type);
    void OnShopInfo(ActionResult* result);
    void Display(ShopType type);
    void ShowGoods(const ShopViewModel& shop);
    void OnCountChange(BaseEventBody&) { UpdateDisplay(); }
    void OnRefreshBtn(GameObject*);
    void Refresh();
    void OnRefreshed(ActionResult*) { UpdateDisplay(); }

    ShopType m_type{};
};
