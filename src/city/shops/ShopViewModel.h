#pragma once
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
};
