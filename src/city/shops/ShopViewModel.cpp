#include "city/shops/ShopViewModel.h"

#include "player/UserInfo.h"

void ShopViewModel::Take(const std::shared_ptr<ShopViewModel>& shop) {
    UserInfo::shops[shop->type] = shop;
}

void ShopViewModel::ApplyPurchase(ShopViewModel* shop, int itemTypeId, int itemCurNum, int currencyTypeId,
                                  int curCurrencyNum) {
    if (ShopItemInfo* sold = shop ? shop->shopItemMap.Find(itemTypeId) : nullptr) sold->itemNum = 0;
    UserInfo::UpdateBagInfo(itemTypeId, itemCurNum);
    UserInfo::UpdateBagInfo(currencyTypeId, curCurrencyNum);
}
