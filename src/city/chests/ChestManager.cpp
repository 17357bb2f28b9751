/*
 * Sends the chest requests to the server and hands the replies to the callers' callbacks, and
 * looks up keys, prices and prizes in the config tables. The price of a key also depends on
 * buyKeyTimesToday, so it follows the day's purchases only as far as that map does.
 */
#include "city/chests/ChestManager.h"

#include "config/ConfigManager.h"
#include "config/economy/ChestConfig.h"
#include "net/Net.h"

void ChestManager::SendChestInfoReq(Handler<> callback, bool showLoading) {
    Net::Send(ActionType::ChestInfo, callback, {}, showLoading);
}

void ChestManager::SendBuyChestKeyReq(int chestKeyId, Handler<BuyChestKeyState> callback) {
    Net::Send(ActionType::BuyChestKey, Net::Then(callback), ActionParam().Int("chestKeyId", chestKeyId));
}

void ChestManager::SendOpenChestReq(int chestId, Handler<const OpenChestModel&> callback) {
    auto onReply = [callback, chestId](ActionResult* result) {
        OpenChestModel model{result->Get<OpenChestState>("result"), chestId};
        // After a failure the prize fields keep their 0, so a callback must look at result first.
        if (model.result == OpenChestState::Success) {
            model.awardItemId = result->Int("awardItemId");
            model.awardItemCount = result->Int("awardItemCount");
        }
        callback(model);
    };
    Net::Send(ActionType::OpenChest, {this, onReply}, ActionParam().Int("chestId", chestId));
}

int ChestManager::GetChestKeyIdByChestId(int chestId) {
    const ChestConfig* chest = ConfigManager::chestConfig.GetConfigByID(chestId);
    return chest ? chest->chestKeyId : 0;
}

int ChestManager::GetDiamondCostByChestKeyId(int chestKeyId) const {
    const struct ChestKeyConfig* key = ConfigManager::ChestKeyConfig.GetConfigByID(chestKeyId);
    if (!key) return 0;
    const auto bought = buyKeyTimesToday.find(chestKeyId);
    // A key without an entry hasn't been bought today. With 2 bought, this looks for the price of
    // purchase 3. With 7 bought and 5 prices, purchase 8 isn't found and entry 5 is used, which
    // relies on the table's keys running from 1 without gaps.
    const int purchaseNumber = bought == buyKeyTimesToday.end() ? 1 : bought->second + 1;
    const ChestKeyCost* cost = key->costDic.Find(purchaseNumber);
    if (!cost)
        cost = key->costDic.Find(static_cast<int>(key->costDic.size()));  // later purchases cost the table's last price
    return cost ? cost->cost : 0;
}

int ChestManager::GetAwardItemIdx(int chestId, int awardItemId, int awardNum) {
    const ChestConfig* chest = ConfigManager::chestConfig.GetConfigByID(chestId);
    if (!chest) return -1;
    const auto& items = chest->itemList;
    for (size_t i = 0; i < items.size(); ++i) {
        // Both values must match, since a row may hold the same item with different counts. The
        // first match wins.
        if (items[i].itemId == awardItemId && items[i].count == awardNum) return static_cast<int>(i);
    }
    return -1;
}
