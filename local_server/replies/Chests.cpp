// Chests and their keys: 2001 to 2003.
#include <rapidjson/document.h>

#include <algorithm>

#include "Reply.h"

namespace local_server {

namespace {

enum OpenState { Opened = 0, UnknownChest = 1, NoChest = 2, NoKey = 3 };
enum BuyState { Bought = 0, UnknownKey = 1, TooFewDiamonds = 2 };

struct KeysBoughtToday {
    std::map<int, int> times;
};

// What may be in a chest, and how often of all.
struct Prize {
    int typeId, count, ratio;
};
std::vector<Prize> PrizesOf(const Row& chest) {
    rapidjson::Document list;
    list.Parse(chest.Text("items").c_str());
    std::vector<Prize> prizes;
    if (!list.IsArray()) return prizes;
    for (const auto& item : list.GetArray())
        prizes.push_back({item["itemId"].GetInt(), item["count"].GetInt(), item["ratio"].GetInt()});
    return prizes;
}

Prize Draw(const std::vector<Prize>& prizes, std::mt19937& random) {
    std::vector<int> ratios;
    std::ranges::transform(prizes, std::back_inserter(ratios), &Prize::ratio);
    return prizes[std::discrete_distribution<size_t>(ratios.begin(), ratios.end())(random)];
}

// Of the next one today; the last price of the table holds from then on.
int PriceOfKey(const Request& request, const Row& key) {
    rapidjson::Document prices;
    prices.Parse(key.Text("diamondCost").c_str());
    const int next = request.Daily<KeysBoughtToday>().times[key.Int("chestKeyId")] + 1;
    const int priced = std::min(next, static_cast<int>(prices.MemberCount()));
    return prices[std::to_string(priced).c_str()]["Cost"].GetInt();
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
    const std::vector<Prize> prizes = PrizesOf(chest);
    const int keyId = chest.Int("chestKeyId");
    if (prizes.empty()) {
        body.Int(UnknownChest);
    } else if (role.Count(chestId) == 0) {
        body.Int(NoChest);
    } else if (role.Count(keyId) == 0) {
        body.Int(NoKey);
    } else {
        const Change usedChest = role.Pay(chestId, 1), usedKey = role.Pay(keyId, 1);
        const Prize prize = Draw(prizes, request.world.random);
        const Change won = role.Gain(prize.typeId, prize.count);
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
