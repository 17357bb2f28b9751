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

// The item in one slot of a shop; its whole amount is bought at once.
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
    OrderedMap<int, ShopItemInfo> shopItemMap;  // by item id, in the server's order
    int refreshCurrencyTypeId = 0;
    int nextRefreshCost = 0;

    // Store the data of a reply. After a purchase, the item is marked as sold in the goods from which it was bought,
    // since the shop may have been restocked.
    static void StoreShop(const std::shared_ptr<ShopViewModel>& shop);
    static void ApplyPurchase(ShopViewModel* shop, int itemTypeId, int itemCurNum, int currencyTypeId,
                              int curCurrencyNum);
};
