// Shops: 1160 to 1162, 1165.
#include "city/shops/ShopViewModel.h"
#include "config/ConfigManager.h"
#include "config/items/ItemConfig.h"
#include "net/ActionGeneralTranslate.h"
#include "net/GameAction.h"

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
    void Shop() {
        ShopViewModel shop;
        shop.type = static_cast<ShopType>(reader->getWORD());
        shop.refreshCurrencyTypeId = reader->getWORD();
        shop.nextRefreshCost = reader->getInt();
        reader->Records([&] {
            const ShopItemInfo item = DecodeShopItemInfo(*reader);
            shop.shopItemMap.Add(item.itemTypeId, item);
        });
        KeepRecord("shop", std::move(shop));
    }
};

class Action1160 : public ShopAction {
    void DecodePackage() override { Shop(); }
};
static const Registered<Action1160> action1160(ActionType::ShopInfo);

class Action1161 : public GameAction {  // buys what lies in a slot
    void SendParameter() override {
        SendShort("sType");
        SendShort("id");
    }
    void DecodePackage() override {
        ReadShort("itemTypeId");
        ReadInt("itemGetNum");
        ReadInt("itemCurNum");
        ReadShort("currencyType");
        ReadInt("costCurrencyNum");
        ReadInt("curCurrencyNum");
    }
};
static const Registered<Action1161> action1161(ActionType::ShopBuyItem);

class Action1162 : public ShopAction {  // new goods
    void DecodePackage() override {
        Shop();
        ReadInt("costCurrency");
        ReadInt("curCurrency");
    }
};
static const Registered<Action1162> action1162(ActionType::ShopRefresh);

class Action1165 : public GameAction {  // whether the mystery shop is open
    void DecodePackage() override {
        ReadShort("IsOpen");
        ReadInt("leftTime");
    }
};
static const Registered<Action1165> action1165(ActionType::ShenMiShopInfo);
