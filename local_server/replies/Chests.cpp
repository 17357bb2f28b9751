// Requests 2001 to 2003: chests and their keys.
#include <algorithm>

#include "Json.h"
#include "Reply.h"

namespace local_server {

namespace {

enum OpenState { Opened = 0, UnknownChest = 1, NoChest = 2, NoKey = 3 };
enum BuyState { Bought = 0, UnknownKey = 1, TooFewDiamonds = 2 };

struct KeysBoughtToday {
    std::map<int, int> times;
};

const Row& Draw(const std::vector<Row>& prizes, std::mt19937& random) {
    std::vector<int> ratios;
    for (const Row& prize : prizes) ratios.push_back(prize.Int("ratio"));
    return prizes[std::discrete_distribution<size_t>(ratios.begin(), ratios.end())(random)];
}

// Price of the next key today; beyond the table, the last price applies.
int PriceOfKey(const Request& request, const Row& key) {
    const std::vector<Row> prices = ReadRows(key.Text("diamondCost"));
    const size_t bought = request.Daily<KeysBoughtToday>().times[key.Int("chestKeyId")];
    return prices[std::min(bought, prices.size() - 1)].Int("Cost");
}

}  // namespace

static const Reply chestInfo(2001, [](Request& request, Body& body) {
    struct Held {
        int typeId, count;
        bool isKey;
    };
    std::vector<Held> all;
    for (const auto& [chestId, chest] : request.world.tables.Get("ChestConfig", "chestId")) {
        const int keyId = chest.Int("chestKeyId"), count = request.role->Count(chestId);
        if (count > 0) all.push_back({chestId, count, false});
        all.push_back({keyId, request.role->Count(keyId), true});
    }
    body.List(all, [&](const Held& item) {
        body.Int(item.typeId).Int(item.count);
        if (item.isKey) body.Int(request.Daily<KeysBoughtToday>().times[item.typeId]);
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
    } else if (role.Count(chestId) == 0) {
        body.Int(NoChest);
    } else if (role.Count(keyId) == 0) {
        body.Int(NoKey);
    } else {
        const Change usedChest = role.Pay(chestId, 1), usedKey = role.Pay(keyId, 1);
        const Row& prize = Draw(prizes, request.world.random);
        const Change won = role.Gain(prize.Int("itemId"), prize.Int("count"));
        body.Int(Opened).Int(chestId).Int(1).Int(usedChest.count).Int(keyId).Int(1).Int(usedKey.count);
        body.Int(won.typeId).Int(won.changed).Int(won.count);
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
    const int cost = PriceOfKey(request, key);
    if (role.Count(Diamond) < cost) {
        body.Int(TooFewDiamonds);
        return;
    }
    const Change paid = role.Pay(Diamond, cost), bought = role.Gain(keyId, 1);
    ++request.Daily<KeysBoughtToday>().times[keyId];
    body.Int(Bought).Int(cost).Int(paid.count).Int(keyId).Int(1).Int(bought.count);
});

}  // namespace local_server
