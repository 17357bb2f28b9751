#pragma once
#include <memory>

#include "platform/base/OrderedMap.h"

struct ItemConfig;

enum class ShopType {
    ArenaShop = 1,
    NormalShop = 2,
    SurviveShop = 3,
    WeaponShop = 4,
    ShenMiShop = 5,
    GangShop = 6,
};

// What one slot of a shop sells, all of it at once.
struct ShopItemInfo {
    int itemTypeId = 0;
    int itemNum = 0;
    int costNum = 0;
    int currencyTypeId = 0;
    const ItemConfig* itemConfig = nullptr;

    bool IsSoldOut() const { return itemNum == 0; }
};

struct ShopViewModel {
    ShopType type{};
    OrderedMap<int, ShopItemInfo> shopItemMap;  // by item, in the server's order
    int refreshCurrencyTypeId = 0;
    int nextRefreshCost = 0;

    // What the server says of a shop, and of a purchase there. The goods that were on show when the player bought are
    // the ones that are sold out: there may be new ones by now.
    static void Take(const std::shared_ptr<ShopViewModel>& shop);
    static void TakePurchase(ShopViewModel* shop, int itemTypeId, int itemCurNum, int currencyTypeId,
                             int curCurrencyNum);
};
