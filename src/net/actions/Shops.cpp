// Messages 1160 to 1162 and 1165: shops.
#include "city/shops/ShopViewModel.h"
#include "config/ConfigManager.h"
#include "config/items/ItemConfig.h"
#include "net/ActionGeneralTranslate.h"
#include "net/GameAction.h"
#include "player/UserInfo.h"

using namespace ActionGeneralTranslate;

static ShopItemInfo DecodeShopItemInfo(NetReader& reader) {
    ShopItemInfo info;
    info.itemTypeId = reader.getWORD();
    info.itemNum = reader.getWORD();
    info.currencyTypeId = reader.getWORD();
    info.costNum = reader.getInt();
    info.itemConfig = ConfigManager::itemData.GetConfigByID(info.itemTypeId);
    return info;
}

class ShopAction : public GameAction {
protected:
    void SendParameter() override { SendShort("type"); }
    void ReadShop() {
        ShopViewModel shop;
        shop.type = static_cast<ShopType>(reader->getWORD());
        shop.refreshCurrencyTypeId = reader->getWORD();
        shop.nextRefreshCost = reader->getInt();
        reader->Records([&] {
            const ShopItemInfo item = DecodeShopItemInfo(*reader);
            shop.shopItemMap.Add(item.itemTypeId, item);
        });
        StoreRecord("shop", std::move(shop));
    }
    void Apply() override { ShopViewModel::StoreShop(actionResult->Record<ShopViewModel>("shop")); }
};

class Action1160 : public ShopAction {
    void DecodePackage() override { ReadShop(); }
};
static const Registered<Action1160> shopInfo(ActionType::ShopInfo);

class Action1161 : public GameAction {  // buys the item in a slot of a shop
    void SendParameter() override {
        SendShort("sType");
        SendShort("id");
        shop = UserInfo::shops[static_cast<ShopType>(param.Short("sType"))];
    }
    void DecodePackage() override {
        ReadShort("itemTypeId");
        ReadInt("itemGetNum");
        ReadInt("itemCurNum");
        ReadShort("currencyType");
        ReadInt("costCurrencyNum");
        ReadInt("curCurrencyNum");
    }
    void Apply() override {
        const ActionResult& result = *actionResult;
        ShopViewModel::ApplyPurchase(shop.get(), result.Short("itemTypeId"), result.Int("itemCurNum"),
                                     result.Short("currencyType"), result.Int("curCurrencyNum"));
    }
    std::shared_ptr<ShopViewModel> shop;
};
static const Registered<Action1161> shopBuyItem(ActionType::ShopBuyItem, Command);

class Action1162 : public ShopAction {  // restocks a shop
    void DecodePackage() override {
        ReadShop();
        ReadInt("costCurrency");
        ReadInt("curCurrency");
    }
    void Apply() override {
        ShopAction::Apply();
        const int currency = actionResult->Record<ShopViewModel>("shop")->refreshCurrencyTypeId;
        UserInfo::UpdateBagInfo(currency, actionResult->Int("curCurrency"));
    }
};
static const Registered<Action1162> shopRefresh(ActionType::ShopRefresh, Command);

class Action1165 : public GameAction {  // asks whether the mystery shop is open now
    void DecodePackage() override {
        ReadShort("IsOpen");
        ReadInt("leftTime");  // seconds until the shop closes, or until it opens again
    }
    // This message is sent when the player enters the city and when the mystery shop opens or closes. The cached goods
    // of the shop are deleted, since it has new goods each time it opens.
    void Apply() override { UserInfo::shops.erase(ShopType::ShenMiShop); }
};
static const Registered<Action1165> shenMiShopInfo(ActionType::ShenMiShopInfo);
