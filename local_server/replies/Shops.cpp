// Requests 1160 to 1162, and 1165 for the travelling merchant: the six shops.
#include <algorithm>
#include <map>
#include <optional>

#include "Reply.h"
#include "replies/Charge.h"
#include "replies/Heroes.h"
#include "replies/Lord.h"

namespace local_server {

namespace {

enum ShopType { ArenaShop = 1, NormalShop = 2, SurviveShop = 3, WeaponShop = 4, ShenMiShop = 5, GangShop = 6 };

constexpr int IronId = 322, GangDonationId = 2001;
constexpr size_t MaxSlots = 8;

// An item that a shop can offer to players whose level is between `from` and `to`. If `cost` is 0, it costs ten times
// as much gold as the player would get for selling it. Items that bring stamina, lord experience or diamonds are worth
// more than that, so they need a cost of their own.
struct ShopOffer {
    int typeId;
    int count;
    int currency = Gold;
    int cost = 0;
    int from = 1, to = 99;
};

struct Shop {
    int refreshCurrencyId;
    // Price of a day's first restocking. The second one costs twice as much, the fifth and later ones five times as
    // much.
    int firstRefreshCost;
    // The first item is always on sale while it is useful: soul stones that no other shop sells.
    std::vector<ShopOffer> goods;
};

// The shops with their fixed goods. The city's shop and the weapon shop also sell equipment for heroes of the lord's
// level, beginning with items that his lineup lacks.
const std::map<int, Shop>& AllShops() {
    static const std::map<int, Shop> shops{
        {ArenaShop,
         {ArenaCurrency,
          20,
          {{4134, 5, ArenaCurrency, 120},
           {300, 1, ArenaCurrency, 60},
           {331, 10, ArenaCurrency, 10, 1, 24},
           {332, 10, ArenaCurrency, 20, 1, 34},
           {333, 5, ArenaCurrency, 40, 20},
           {334, 3, ArenaCurrency, 80, 35},
           {311, 5, ArenaCurrency, 15},
           {320, 5, ArenaCurrency, 25},
           {351, 5, ArenaCurrency, 20, 1, 34},
           {352, 3, ArenaCurrency, 50, 20},
           {424, 2, ArenaCurrency, 20, 1, 19},
           {434, 2, ArenaCurrency, 40, 10, 34},
           {444, 2, ArenaCurrency, 70, 25},
           {317, 3, ArenaCurrency, 15},
           {318, 1, ArenaCurrency, 20},
           {319, 1, ArenaCurrency, 60, 30},
           {454, 1, ArenaCurrency, 90, 45}}}},
        {NormalShop,
         {Diamond,
          20,
          {{4126, 10, Diamond, 400},
           {341, 5, Diamond, 30},
           {343, 2, Diamond, 60, 20},
           {317, 10, Diamond, 40, 20},
           {318, 3, Gold, 30000, 30},
           {319, 1, Gold, 40000, 40},
           {300, 5, Gold, 500000, 40},
           {311, 10},
           {320, 10},
           {312, 5},
           {301, 20},
           {302, 20},
           {331, 20, Gold, 0, 1, 24},
           {332, 20, Gold, 0, 1, 34},
           {333, 10, Gold, 0, 20},
           {334, 5, Gold, 0, 40},
           {421, 10, Gold, 0, 1, 24},
           {422, 10, Gold, 0, 1, 24},
           {423, 10, Gold, 0, 1, 24},
           {431, 10, Gold, 0, 15, 34},
           {432, 10, Gold, 0, 15, 34},
           {433, 10, Gold, 0, 15, 34},
           {441, 10, Gold, 0, 30},
           {442, 10, Gold, 0, 30},
           {443, 10, Gold, 0, 30}}}},
        {SurviveShop,
         {SurviveCurrency,
          60,
          {{4121, 5, SurviveCurrency, 300},
           {300, 1, SurviveCurrency, 180},
           {312, 2, SurviveCurrency, 60},
           {331, 10, SurviveCurrency, 30, 1, 24},
           {332, 10, SurviveCurrency, 60, 1, 34},
           {333, 5, SurviveCurrency, 120, 20},
           {334, 3, SurviveCurrency, 240, 35},
           {303, 10, SurviveCurrency, 90},
           {304, 10, SurviveCurrency, 90},
           {320, 5, SurviveCurrency, 75},
           {361, 5, SurviveCurrency, 90},
           {341, 3, SurviveCurrency, 75},
           {311, 5, SurviveCurrency, 45},
           {317, 3, SurviveCurrency, 45},
           {318, 1, SurviveCurrency, 60}}}},
        {WeaponShop,
         {IronId,
          5,
          {{4131, 5, IronId, 60},
           {421, 5, IronId, 4, 1, 24},
           {422, 5, IronId, 4, 1, 24},
           {423, 5, IronId, 4, 1, 24},
           {424, 2, IronId, 6, 1, 24},
           {431, 5, IronId, 8, 10, 39},
           {432, 5, IronId, 8, 10, 39},
           {433, 5, IronId, 8, 10, 39},
           {434, 2, IronId, 12, 10, 39},
           {441, 5, IronId, 15, 25},
           {442, 5, IronId, 15, 25},
           {443, 5, IronId, 15, 25},
           {444, 2, IronId, 20, 25},
           {451, 5, IronId, 30, 45},
           {452, 5, IronId, 30, 45},
           {453, 5, IronId, 30, 45},
           {454, 1, IronId, 30, 45}}}},
        {ShenMiShop,
         {Gold,
          50000,
          {{4141, 10, Diamond, 800},
           {300, 5, Diamond, 500},
           {303, 20},
           {304, 20},
           {320, 20},
           {353, 1, Diamond, 80, 20},
           {362, 2, Diamond, 100},
           {318, 2, Diamond, 16},
           {319, 1, Diamond, 25, 20},
           {333, 10, Gold, 0, 1, 34},
           {334, 5, Gold, 0, 25},
           {335, 2, Gold, 0, 45},
           {431, 10, Gold, 0, 1, 34},
           {432, 10, Gold, 0, 1, 34},
           {434, 5, Gold, 0, 1, 34},
           {444, 5, Gold, 0, 25},
           {454, 5, Gold, 0, 40},
           {451, 10, Gold, 0, 40},
           {452, 10, Gold, 0, 40}}}},
        {GangShop,
         {Gold,
          20000,
          {{4146, 5, GangDonationId, 120},
           {300, 1, GangDonationId, 60},
           {311, 5, GangDonationId, 15},
           {313, 1, GangDonationId, 20},
           {320, 5, GangDonationId, 25},
           {321, 2, GangDonationId, 30},
           {331, 10, GangDonationId, 10, 1, 24},
           {332, 10, GangDonationId, 20, 1, 34},
           {333, 5, GangDonationId, 40, 20},
           {334, 3, GangDonationId, 80, 35},
           {341, 3, GangDonationId, 25},
           {317, 3, GangDonationId, 15},
           {318, 1, GangDonationId, 20}}}},
    };
    return shops;
}

// One item on sale in a role's shop.
struct ShopSlot {
    int typeId, count, currency, cost;
};
struct ShopStock {
    int day = 0;  // day on which the goods were chosen; for the travelling merchant, the number of his visit
    int restockCount = 0;
    std::vector<ShopSlot> slots;
};
struct ShopStocks {
    std::map<int, ShopStock> stockByShop;
};

// --- The travelling merchant stays for an hour after the player's first request of a day, and again in the evening,
// even beyond midnight.

struct TravellingMerchant {
    int day = 0;
    int64_t arrivalTime = 0;
};
struct MerchantVisit {
    int visitNumber;
    int64_t secondsLeft;
};
constexpr int64_t Hour = 3600, EveningVisitSeconds = 20 * Hour;
std::optional<MerchantVisit> CurrentMerchantVisit(const Request& request) {
    const int64_t now = request.world.Now(), eveningVisitTime = request.world.Midnight() + EveningVisitSeconds;
    const int today = request.world.Today();
    TravellingMerchant& merchant = request.role->Of<TravellingMerchant>();
    if (merchant.day != today && now >= merchant.arrivalTime + Hour) merchant = {today, now};
    if (now < merchant.arrivalTime + Hour) return MerchantVisit{2 * merchant.day, merchant.arrivalTime + Hour - now};
    if (now >= eveningVisitTime && now < eveningVisitTime + Hour)
        return MerchantVisit{2 * today + 1, eveningVisitTime + Hour - now};
    return {};
}

// While the merchant is away, he comes in the evening or, after that, at midnight.
int64_t SecondsUntilNextVisit(const World& world) {
    const int64_t secondsOfDay = world.Now() - world.Midnight();
    return (secondsOfDay < EveningVisitSeconds ? EveningVisitSeconds : 24 * Hour) - secondsOfDay;
}

// --- Selection of the goods on sale

// How many of an item the lord needs: equipment that his lineup lacks, or keys for his chests.
int CountMissingItems(const Request& request, int typeId) {
    int missingCount = -request.role->ItemCount(typeId);
    for (const auto& [chestId, chest] : request.world.tables.Get("ChestConfig", "chestId"))
        if (chest.Int("chestKeyId") == typeId) missingCount += request.role->ItemCount(chestId);
    for (const int hero : request.role->lineup.heroes)
        for (const EquipSlot& slot : request.role->GetHero(hero).slots)
            if (slot.typeId == typeId && !slot.isWorn) ++missingCount;
    return std::max(0, missingCount);
}

// False for what the role can't use any more: soul stones of heroes with all stars, food for beasts of the last stage,
// and experience beyond the last level.
bool IsUseful(const Request& request, int typeId) {
    constexpr int MaxStar = 5, LordExpItem = 3, VipExpItem = 4;
    const World& world = request.world;
    const Role& role = *request.role;
    const int use = world.tables.FindItem(typeId).Int("usetype");
    if (use == LordExpItem) return !HasMaxLevel(world, role);
    if (use == VipExpItem) return !HasMaxVipLevel(world, role);
    for (const Hero& hero : role.heroes)
        if (HeroRow(world, hero.typeId).Int("soulStoneID") == typeId) return hero.star < MaxStar;
    for (const Beast& beast : role.beasts) {
        const Row& stage = world.tables.Find("beastConfig", "typeId", beast.typeId);
        if (stage.Int("needItem") == typeId) return stage.Int("nextStageTypeId") > 0;
    }
    return true;
}

std::vector<ShopSlot> PickShopSlots(const Request& request, int type) {
    const int level = request.role->level;
    const std::vector<ShopOffer>& allGoods = AllShops().at(type).goods;
    std::vector<ShopOffer> offers;
    for (const ShopOffer& goods : allGoods) {
        if (level >= goods.from && level <= goods.to && IsUseful(request, goods.typeId)) offers.push_back(goods);
    }
    const int fixedOfferCount = offers.front().typeId == allGoods.front().typeId ? 1 : 0;
    std::vector<ShopOffer> equipmentOffers;
    for (const auto& [typeId, equipment] : request.world.tables.Get("fighterEquipConfig", "typeId")) {
        const int required = equipment.Int("requireLevel"), ironCost = 3 + equipment.Int("price") / 400;
        const int missingCount = CountMissingItems(request, typeId), count = std::max(1, missingCount);
        if (missingCount == 0 && (required > level || required <= level - 12)) continue;
        equipmentOffers.push_back(type == WeaponShop ? ShopOffer{typeId, count, IronId, ironCost * count}
                                                     : ShopOffer{typeId, count});
    }
    std::mt19937& random = request.world.random;
    const auto shuffleMissingFirst = [&](auto first, auto last) {
        std::shuffle(first, last, random);
        std::stable_partition(first, last,
                              [&](const ShopOffer& goods) { return CountMissingItems(request, goods.typeId) > 0; });
    };
    shuffleMissingFirst(equipmentOffers.begin(), equipmentOffers.end());
    equipmentOffers.resize(std::min<size_t>(equipmentOffers.size(), type == WeaponShop   ? 4
                                                                    : type == NormalShop ? 2
                                                                                         : 0));
    shuffleMissingFirst(offers.begin() + fixedOfferCount, offers.end());
    offers.insert(offers.begin() + fixedOfferCount, equipmentOffers.begin(), equipmentOffers.end());
    offers.resize(std::min(offers.size(), MaxSlots));
    std::vector<ShopSlot> slots;
    for (const ShopOffer& goods : offers) {
        const int cost =
            goods.cost ? goods.cost : 10 * request.world.tables.FindItem(goods.typeId).Int("price") * goods.count;
        slots.push_back({goods.typeId, goods.count, goods.currency, cost});
    }
    return slots;
}

// An open shop and the role's goods in it.
struct OpenShop {
    int type;
    const Shop& shop;
    int day;
    ShopStock& stock;

    int RefreshCost() const { return shop.firstRefreshCost * std::min(stock.restockCount + 1, 5); }
};
OpenShop FindOpenShop(const Request& request, const char* key) {
    const int type = request.Int(key);
    const auto shop = AllShops().find(type);
    if (shop == AllShops().end()) Refuse("没有这家商店");
    int day = request.world.Today();
    if (type == ShenMiShop) {
        const auto visit = CurrentMerchantVisit(request);
        if (!visit) Refuse("神秘商人已经离开了");
        day = visit->visitNumber;
    }
    return {type, shop->second, day, request.role->Of<ShopStocks>().stockByShop[type]};
}

void WriteShop(Body& body, const OpenShop& openShop) {
    body.Short(openShop.type).Short(openShop.shop.refreshCurrencyId).Int(openShop.RefreshCost());
    body.List(openShop.stock.slots, [&](const ShopSlot& slot) {
        body.Short(slot.typeId).Short(slot.count).Short(slot.currency).Int(slot.cost);
    });
}

}  // namespace

// The goods change on a new day, but only when the player opens the shop again.
static const Reply shopInfo(1160, [](Request& request, Body& body) {
    const OpenShop openShop = FindOpenShop(request, "type");
    if (openShop.stock.day != openShop.day)
        openShop.stock = {.day = openShop.day, .slots = PickShopSlots(request, openShop.type)};
    WriteShop(body, openShop);
});

static const Reply buyItem(1161, [](Request& request, Body& body) {
    const OpenShop openShop = FindOpenShop(request, "sType");
    const auto slot = std::ranges::find(openShop.stock.slots, request.Int("id"), &ShopSlot::typeId);
    const bool isFromAnotherVisit = openShop.type == ShenMiShop && openShop.stock.day != openShop.day;
    if (slot == openShop.stock.slots.end() || isFromAnotherVisit) Refuse("商店没有这件物品");
    if (slot->count == 0) Refuse("该物品已经售罄");
    if (!IsUseful(request, slot->typeId)) Refuse("您已经用不上这件物品了");
    const ItemChange paid = request.role->PayItem(slot->currency, slot->cost);
    const ItemChange bought = request.role->GainItem(slot->typeId, std::exchange(slot->count, 0));
    body.Short(bought.typeId).Int(bought.difference).Int(bought.count);
    body.Short(paid.typeId).Int(slot->cost).Int(paid.count);
});

static const Reply refreshShop(1162, [](Request& request, Body& body) {
    const OpenShop openShop = FindOpenShop(request, "type");
    if (openShop.stock.day != openShop.day) openShop.stock.restockCount = 0;
    const ItemChange paid = request.role->PayItem(openShop.shop.refreshCurrencyId, openShop.RefreshCost());
    openShop.stock = {.day = openShop.day,
                      .restockCount = openShop.stock.restockCount + 1,
                      .slots = PickShopSlots(request, openShop.type)};
    WriteShop(body, openShop);
    body.Int(-paid.difference).Int(paid.count);
});

static const Reply mysteryShop(1165, [](Request& request, Body& body) {
    const auto visit = CurrentMerchantVisit(request);
    body.Short(visit.has_value()).Int(visit ? visit->secondsLeft : SecondsUntilNextVisit(request.world));
});

}  // namespace local_server
