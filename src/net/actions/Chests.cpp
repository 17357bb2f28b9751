// Messages 2001 to 2003: chests and their keys.
#include "city/chests/ChestManager.h"
#include "config/ConfigManager.h"
#include "config/economy/ChestConfig.h"
#include "config/items/ItemConfig.h"
#include "net/GameAction.h"
#include "player/UserInfo.h"

// Loads the numbers of chests and keys, opens chests and buys keys. The replies give the new
// totals, which Apply writes to the bag in place of working out differences. The number of keys
// bought today lives in ChestManager: 2001 replaces it as a whole and each successful purchase
// with 2003 adds one. Opening and buying start their replies with a result code, and only 0 is
// followed by data.
class Action2001 : public GameAction {  // gets the numbers of chests, keys, and keys bought today
    void DecodePackage() override {
        ReadList("items", [&] {
            // The item's type has to be looked up while decoding, because only chest keys have a
            // third field. An ID that the tables don't know is read as having two fields.
            const ItemConfig* item = ConfigManager::itemData.GetConfigByID(ReadInt("itemId"));
            ReadInt("count");
            if (item && item->type == ItemType::ChestKey) ReadInt("buyKeyTimesToday");
        });
    }
    void Apply() override {  // An item missing from the reply has a count of 0.
        std::map<int, int> counts, purchaseCounts;
        // Every configured chest and its key start at 0, so that the loop at the end also
        // overwrites old numbers in the bag. If chest 10 uses key 20 and the reply lists only
        // three of item 10, the bag gets 3 for item 10 and 0 for item 20.
        for (const auto& [chestId, chest] : ConfigManager::chestConfig.ConfigMap()) {
            counts[chestId] = counts[chest.chestKeyId] = 0;
        }
        for (const ActionResult& item : actionResult->List("items")) {
            const int id = item.Int("itemId");
            counts[id] = item.Int("count");
            // The field exists only for items that were decoded as chest keys, so its presence is
            // checked before it is read.
            if (item.Has("buyKeyTimesToday")) purchaseCounts[id] = item.Int("buyKeyTimesToday");
        }
        for (const auto& [id, count] : counts) UserInfo::UpdateBagInfo(id, count);
        // This replaces the whole map, so a key that the reply leaves out no longer has a number
        // of purchases.
        UserInfo::chestManager->buyKeyTimesToday = purchaseCounts;
    }
};
static const Registered<Action2001> chestInfo(ActionType::ChestInfo);

class Action2002 : public GameAction {
    void SendParameter() override { SendInt("chestId"); }
    void DecodePackage() override {
        // With any other code the rest is absent, and Apply makes the same test before it uses the
        // keys below.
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
    void Apply() override {
        if (actionResult->Int("result") != 0) return;
        // The bag takes the "cur" numbers, not the used ones: after opening 1 chest of 5,
        // "usedChestCount" is 1 and "curChestCount" is 4, and 4 is stored. The award is written
        // last, so its total stands if it is the same item as the chest or the key.
        UserInfo::UpdateBagInfo(actionResult->Int("usedChestId"), actionResult->Int("curChestCount"));
        UserInfo::UpdateBagInfo(actionResult->Int("usedChestKeyId"), actionResult->Int("curChestKeyCount"));
        UserInfo::UpdateBagInfo(actionResult->Int("awardItemId"), actionResult->Int("curAwardItemCount"));
    }
};
static const Registered<Action2002> openChest(ActionType::OpenChest, Command);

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
    void Apply() override {
        if (actionResult->Int("result") != 0) return;
        const int chestKeyId = actionResult->Int("awardChestKeyId");
        UserInfo::SetDiamondNum(actionResult->Int("curDiamondCount"));
        UserInfo::UpdateBagInfo(chestKeyId, actionResult->Int("curChestKeyCount"));
        // The reply doesn't contain today's purchases, so they are counted here. A key without an
        // entry starts at 0 and becomes 1. The count goes up by one per message, whatever
        // "awardChestKeyCount" says.
        ++UserInfo::chestManager->buyKeyTimesToday[chestKeyId];
    }
};
static const Registered<Action2003> buyChestKey(ActionType::BuyChestKey, Command);
