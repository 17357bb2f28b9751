// Requests 2001 to 2003: chests and their keys.
#include <algorithm>

#include "Json.h"
#include "Reply.h"

namespace local_server {

namespace {

enum OpenChestResult { Opened = 0, UnknownChest = 1, NoChest = 2, NoKey = 3 };
enum BuyKeyResult { Bought = 0, UnknownKey = 1, TooFewDiamonds = 2 };

struct KeysBoughtToday {
    std::map<int, int> purchasesByKey;
};

const Row& PickPrize(const std::vector<Row>& prizes, std::mt19937& random) {
    std::vector<int> weights;
    for (const Row& prize : prizes) weights.push_back(prize.Int("ratio"));
    return prizes[std::discrete_distribution<size_t>(weights.begin(), weights.end())(random)];
}

// Price of the next key today; beyond the table, the last price applies.
int NextKeyPrice(const Request& request, const Row& key) {
    const std::vector<Row> prices = ReadRows(key.Text("diamondCost"));
    const size_t bought = request.Daily<KeysBoughtToday>().purchasesByKey[key.Int("chestKeyId")];
    return prices[std::min(bought, prices.size() - 1)].Int("Cost");
}

}  // namespace

static const Reply chestInfo(2001, [](Request& request, Body& body) {
    struct OwnedItem {
        int typeId, count;
        bool isKey;
    };
    std::vector<OwnedItem> ownedItems;
    for (const auto& [chestId, chest] : request.world.tables.Get("ChestConfig", "chestId")) {
        const int keyId = chest.Int("chestKeyId"), count = request.role->ItemCount(chestId);
        if (count > 0) ownedItems.push_back({chestId, count, false});
        ownedItems.push_back({keyId, request.role->ItemCount(keyId), true});
    }
    body.List(ownedItems, [&](const OwnedItem& item) {
        body.Int(item.typeId).Int(item.count);
        if (item.isKey) body.Int(request.Daily<KeysBoughtToday>().purchasesByKey[item.typeId]);
    });
});

static const Reply openChest(2002, [](Request& request, Body& body) {
    Role& role = *request.role;
    const int chestId = request.Int("chestId");
    const Row& chest = request.world.tables.Find("ChestConfig", "chestId", chestId);
    const std::vector<Row> prizes = ReadRows(chest.Text("items"));
    const int keyId = chest.Int("chestKeyId");
    if (prizes.empty()) {
        body.Int(UnknownChest);
    } else if (role.ItemCount(chestId) == 0) {
        body.Int(NoChest);
    } else if (role.ItemCount(keyId) == 0) {
        body.Int(NoKey);
    } else {
        const ItemChange usedChest = role.PayItem(chestId, 1), usedKey = role.PayItem(keyId, 1);
        const Row& prize = PickPrize(prizes, request.world.random);
        const ItemChange gainedItem = role.GainItem(prize.Int("itemId"), prize.Int("count"));
        body.Int(Opened).Int(chestId).Int(1).Int(usedChest.count).Int(keyId).Int(1).Int(usedKey.count);
        body.Int(gainedItem.typeId).Int(gainedItem.difference).Int(gainedItem.count);
    }
});

static const Reply buyKey(2003, [](Request& request, Body& body) {
    Role& role = *request.role;
    const int keyId = request.Int("chestKeyId");
    const Row& key = request.world.tables.Find("ChestKeyConfig", "chestKeyId", keyId);
    if (key.cells.empty()) {
        body.Int(UnknownKey);
        return;
    }
    const int cost = NextKeyPrice(request, key);
    if (role.ItemCount(Diamond) < cost) {
        body.Int(TooFewDiamonds);
        return;
    }
    const ItemChange paid = role.PayItem(Diamond, cost), bought = role.GainItem(keyId, 1);
    ++request.Daily<KeysBoughtToday>().purchasesByKey[keyId];
    body.Int(Bought).Int(cost).Int(paid.count).Int(keyId).Int(1).Int(bought.count);
});

}  // namespace local_server
