#pragma once

#include "app/ui/FullScreenWindow.h"
#include "city/shops/ShopViewModel.h"

class ActionResult;
class AttrDisplay;
class ShelfFrame;
class ShopSign;
class ShopScene;
class TipOption;

// An item for sale on the shop's shelf. The whole stack is bought at once; the price is on a tag above it.
class ShopItemView : public Widget {
public:
    Sprite* icon = nullptr;
    Amount* cost = nullptr;
    Label* nameNumLb = nullptr;
    Label* soldOut = nullptr;
    Glow* selectedGlow = nullptr;
    float compartmentTopY = 120;

    void Show(const ShopItemInfo& info, bool isSelected);

    std::optional<bool> IsDarkAt(glm::vec2 position) const override { return position.y < 0; }
    void Draw(Painter& painter) override;
};

// One part of the shelf, with an upper and a lower item.
class ShelfSection : public Component {
public:
    ShelfFrame* frame = nullptr;
    ShopItemView* upperItem = nullptr;
    ShopItemView* lowerItem = nullptr;

    void PlaceItems(int sectionIndex);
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
    void RequestData() override {}  // does nothing, since the shop reloads its goods and then updates this dialog
    int SelectedItemTypeId() const { return IsShown() ? m_itemTypeId : 0; }

private:
    const ShopItemInfo* FindSelectedItem() const;
    void OnBuyBtn();

    ShopType m_shopType{};
    int m_itemTypeId = 0;
};

// The window for all types of shops:
//     ShopView::Open(ShopType::ArenaShop);
class ShopView : public FullScreenWindow {
public:
    ShopScene* scene = nullptr;
    ShopSign* title = nullptr;
    Amount* refreshCurrencyBalance = nullptr;  // player's balance in the currency for restocking
    Amount* goodsCurrencyBalance =
        nullptr;  // player's balance in the goods' currency, if it isn't the one for restocking
    GameObject* refreshBtn = nullptr;
    Amount* refreshCost = nullptr;
    Widget* shelfMargin = nullptr;  // the space between the edge of the screen and the shelf
    List<ShelfSection>* itemTable = nullptr;
    BuyShopItemView* buyItemView = nullptr;

    // Works in every scene. The goods are loaded when a shop is first opened.
    static void Open(ShopType type);
    // The instance of the current scene, or null.
    static ShopView* Current();

    void Init() override;
    void Show() override { Show(ShopType::NormalShop); }
    void Show(ShopType type);
    void UpdateDisplay() override;
    // Call this after the goods of the travelling merchant were deleted. If his shop is open, loads them again, or
    // tells the player that he has left.
    void OnMerchantInfoChange(bool isThere);
    void RequestData() override { RequestShop(m_type); }
    void Hide() override;

private:
    void RequestShop(ShopType type);
    void OnShopLoaded(ActionResult* result);
    void OnShopFailed();
    void ShowLoadedShop(ShopType type);
    void ShowGoods(const ShopViewModel& shop);
    void OnRefreshBtn();
    void Refresh();

    ShopType m_type{};
    Ref<TipOption> m_refreshQuestion;
};
