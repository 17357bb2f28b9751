/*
 * Puts the shop data of replies into UserInfo, where a shop's new goods replace its previous ones.
 */
#include "city/shops/ShopViewModel.h"

#include "player/UserInfo.h"

void ShopViewModel::StoreShop(const std::shared_ptr<ShopViewModel>& shop) {
    UserInfo::shops[shop->type] = shop;
}

void ShopViewModel::ApplyPurchase(ShopViewModel* shop, int itemTypeId, int itemCurNum, int currencyTypeId,
                                  int curCurrencyNum) {
    // Marked first, so that a display updated by the new counts below already finds the item sold.
    if (ShopItemInfo* soldItem = shop ? shop->shopItemMap.Find(itemTypeId) : nullptr) soldItem->itemNum = 0;
    UserInfo::UpdateBagInfo(itemTypeId, itemCurNum);
    UserInfo::UpdateBagInfo(currencyTypeId, curCurrencyNum);
}
