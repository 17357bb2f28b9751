// Chests and their keys: 2001 to 2003.
#include "config/ConfigManager.h"
#include "config/items/ItemConfig.h"
#include "net/GameAction.h"

class Action2001 : public GameAction {  // chests and their keys; only of keys it is said how many were bought today
    void DecodePackage() override {
        ReadList("items", [&] {
            const ItemConfig* item = ConfigManager::itemData.GetConfigByID(ReadInt("itemId"));
            ReadInt("count");
            if (item && item->type == ItemType::ChestKey) ReadInt("buyKeyTimesToday");
        });
    }
};
static const Registered<Action2001> action2001(ActionType::ChestInfo);

class Action2002 : public GameAction {
    void SendParameter() override { SendInt("chestId"); }
    void DecodePackage() override {
        if (ReadInt("result") != 0) return;
        ReadInt("usedChestId");
        ReadInt("usedChestCount");
        ReadInt("curChestCount");
        ReadInt("usedChestKeyId");
        ReadInt("usedChestKeyCount");
        ReadInt("curChestKeyCount");
        ReadInt("awardItemId");
        ReadInt("awardItemCount");
        ReadInt("curAwardItemCount");
    }
};
static const Registered<Action2002> action2002(ActionType::OpenChest);

class Action2003 : public GameAction {
    void SendParameter() override { SendInt("chestKeyId"); }
    void DecodePackage() override {
        if (ReadInt("result") != 0) return;
        ReadInt("diamondCost");
        ReadInt("curDiamondCount");
        ReadInt("awardChestKeyId");
        ReadInt("awardChestKeyCount");
        ReadInt("curChestKeyCount");
    }
};
static const Registered<Action2003> action2003(ActionType::BuyChestKey);
