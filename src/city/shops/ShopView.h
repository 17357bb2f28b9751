#pragma once

#include "app/ui/FullScreenWindow.h"
#include "city/shops/ShopViewModel.h"

class ActionResult;
class AttrDisplay;
class ShelfTimber;
class ShopBoard;
class ShopScene;

// One place of the shelf, around what stands there. All of it is bought at once; its price hangs from the board above.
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

// Two places, one above the other.
class ShopBay : public Component {
public:
    ShelfTimber* timber = nullptr;
    ShopItemView* upper = nullptr;
    ShopItemView* lower = nullptr;

    void Arrange(int number);
};

// What the player has chosen, and the button that buys it.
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
    void UpdateDisplay() override;  // hides once it is sold or the shop has other goods
    void FetchAnew() override {}    // the shop does so, and draws it with the reply
    int CurChoosed() const { return IsShown() ? m_itemTypeId : 0; }

private:
    const ShopItemInfo* Goods() const;
    void OnBuyBtn(GameObject*);

    ShopType m_shop{};
    int m_itemTypeId = 0;
};

// The one window of all shops:
//     ShopView::Open(ShopType::ArenaShop);
class ShopView : public FullScreenWindow {
public:
    ShopScene* scene = nullptr;
    ShopBoard* title = nullptr;
    Amount* held = nullptr;   // of what a refresh costs
    Amount* other = nullptr;  // of what else its goods cost, if anything
    GameObject* refreshBtn = nullptr;
    Amount* refreshCost = nullptr;
    List<ShopBay>* itemTable = nullptr;
    BuyShopItemView* buyItemView = nullptr;

    // In any scene. The goods are asked for the first time that a shop is opened.
    static void Open(ShopType type);
    // The one of the present scene; null while it has none.
    static ShopView* Current();

    void Init() override;
    void Show() override { Show(ShopType::NormalShop); }
    void Show(ShopType type);
    void UpdateDisplay() override;  // hides when the pedlar has gone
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
