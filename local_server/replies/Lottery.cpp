// Requests 1181 and 1182: the lottery. There are two pools of weighted prizes.
#include "replies/Lottery.h"

#include <algorithm>
#include <span>

#include "Records.h"
#include "replies/Heroes.h"
#include "replies/Tasks.h"

namespace local_server {

namespace {

enum DrawType {
    GoldOne = 1,
    GoldTen = 2,
    DiamondOne = 4,
    DiamondTen = 5,
    GoldFree = 11,
    DiamondFree = 12,
    Ticket = 13
};
enum DrawResult { Drawn = 0, NoGoldFreeTimes = 1, GoldFreeInCd = 2, DiamondFreeInCd = 3 };
enum AwardType { HeroAward = 0, ItemAward = 1 };

constexpr int FreeGoldDraws = 5;                                         // per day
constexpr int UntilFreeGold = 10 * 60, UntilFreeDiamond = 24 * 60 * 60;  // cooldowns in seconds
constexpr int GoldOneCost = 10000, GoldTenCost = 90000, DiamondOneCost = 280, DiamondTenCost = 2580;
constexpr int TicketId = 400, Many = 10;
constexpr int FirstGuest = 126;  // hero of a new player's first free diamond draw

// A prize: an amount of an item, a hero of a rarity, or soul stones of such a hero. Only drawn by lords in a range of
// levels.
struct Lot {
    int weight;
    int item = 0, count = 1;
    int heroOfRarity = 0;
    int stonesOfRarity = 0;
    int from = 1, to = 99;
};
constexpr Lot GoldPool[] = {
    {.weight = 24, .item = 331, .count = 5, .to = 34},
    {.weight = 14, .item = 332, .count = 2, .to = 34},
    {.weight = 4, .item = 314, .count = 1, .to = 34},
    {.weight = 4, .item = 302, .count = 1, .from = 35},
    {.weight = 4, .item = 303, .count = 1, .from = 35},
    {.weight = 4, .item = 304, .count = 1, .from = 35},
    {.weight = 18, .item = 322, .count = 3, .from = 35},
    {.weight = 4, .item = 300, .count = 1, .from = 35},
    {.weight = 8, .count = 1, .stonesOfRarity = 1, .from = 35},
    {.weight = 12, .item = 311, .count = 3},
    {.weight = 10, .item = 341, .count = 5},
    {.weight = 8, .item = 301, .count = 1},
    {.weight = 6, .item = 320, .count = 1},
    {.weight = 14, .count = 2, .stonesOfRarity = 3},
    {.weight = 5, .count = 1, .stonesOfRarity = 2},
    {.weight = 3, .heroOfRarity = 3},
};
constexpr Lot DiamondPool[] = {
    {.weight = 14, .item = 332, .count = 10},
    {.weight = 8, .item = 333, .count = 4},
    {.weight = 10, .item = 300, .count = 3},
    {.weight = 8, .item = 343, .count = 8},
    {.weight = 6, .item = 315, .count = 1},
    {.weight = 18, .count = 5, .stonesOfRarity = 2},
    {.weight = 8, .count = 4, .stonesOfRarity = 1},
    {.weight = 12, .heroOfRarity = 3},
    {.weight = 10, .heroOfRarity = 2},
    {.weight = 3, .heroOfRarity = 1},
};
constexpr Lot HeroPool[] = {
    {.weight = 12, .heroOfRarity = 3}, {.weight = 10, .heroOfRarity = 2}, {.weight = 3, .heroOfRarity = 1}};

const Lot& DrawFrom(std::span<const Lot> pool, const Request& request) {
    std::vector<int> weights;
    for (const Lot& lot : pool) {
        const int level = request.role->level;
        weights.push_back(level >= lot.from && level <= lot.to ? lot.weight : 0);
    }
    return pool[std::discrete_distribution<size_t>(weights.begin(), weights.end())(request.world.random)];
}

int DrawHero(World& world, int rarity) {
    const int hero = AnyHero(world, rarity);
    if (hero == 0) Refuse("招募失败");
    return hero;
}

void WriteChange(Body& body, const Change& change) {
    body.Short(change.typeId).Short(change.changed).Int(change.count);
}

// A hero that the role has already is replaced by his soul stones.
void GiveHero(const Request& request, Body& body, int typeId) {
    const bool isRepeated = request.role->HasHero(typeId);
    body.Short(HeroAward).Short(typeId).Short(1).Short(isRepeated);
    if (!isRepeated) {
        WriteHero(body, AddHero(request.world, *request.role, typeId));
        return;
    }
    const Row& row = HeroRow(request.world, typeId);
    const Row& star = request.world.tables.Find("fighterStarParameter", "starlvl", row.Int("initStar"));
    WriteChange(body, request.role->Gain(row.Int("soulStoneID"), star.Int("fighter2SoulStone")));
}

void Give(const Request& request, Body& body, const Lot& lot) {
    if (lot.heroOfRarity) {
        GiveHero(request, body, DrawHero(request.world, lot.heroOfRarity));
        return;
    }
    int item = lot.item;
    if (lot.stonesOfRarity) {
        item = HeroRow(request.world, DrawHero(request.world, lot.stonesOfRarity)).Int("soulStoneID");
    }
    body.Short(ItemAward);
    WriteChange(body, request.role->Gain(item, lot.count));
}

int SecondsUntil(const Request& request, int64_t time) {
    return static_cast<int>(std::max<int64_t>(0, time - request.world.Now()));
}

// Takes a free gold draw and writes how many are left. If none is available, writes the reason and returns false.
bool TakeFreeGold(const Request& request, Body& body) {
    Lottery& lottery = request.role->Of<Lottery>();
    int& taken = request.Daily<LotteryDay>().freeGold;
    const int left = SecondsUntil(request, lottery.nextFreeGold);
    if (taken >= FreeGoldDraws) {
        body.Short(NoGoldFreeTimes);
    } else if (left > 0) {
        body.Short(GoldFreeInCd).Int(left);
    } else {
        ++taken;
        lottery.nextFreeGold = request.world.Now() + UntilFreeGold;
        body.Short(Drawn).Short(GoldFree).Short(FreeGoldDraws - taken).Int(UntilFreeGold);
        return true;
    }
    return false;
}

bool TakeFreeDiamond(const Request& request, Body& body) {
    int64_t& next = request.role->Of<Lottery>().nextFreeDiamond;
    const int left = SecondsUntil(request, next);
    if (left > 0) {
        body.Short(DiamondFreeInCd).Int(left);
        return false;
    }
    next = request.world.Now() + UntilFreeDiamond;
    body.Short(Drawn).Short(DiamondFree).Int(UntilFreeDiamond);
    return true;
}

void Pay(const Request& request, Body& body, int type) {
    struct Price {
        int type, currency, cost;
    };
    constexpr Price Prices[] = {{GoldOne, Gold, GoldOneCost},
                                {GoldTen, Gold, GoldTenCost},
                                {DiamondOne, Diamond, DiamondOneCost},
                                {DiamondTen, Diamond, DiamondTenCost},
                                {Ticket, TicketId, 1}};
    const auto* price = std::ranges::find(Prices, type, &Price::type);
    if (price == std::end(Prices)) Refuse("没有这种招募");
    const Change paid = request.role->Pay(price->currency, price->cost);
    const bool isGold = price->currency == Gold;
    body.Short(Drawn).Short(type).Short(!isGold).Int(price->cost);
    body.Int(type == Ticket ? request.role->Count(Diamond) : paid.count);
}

}  // namespace

void WriteLottery(const Request& request, Body& body) {
    const Lottery& lottery = request.role->Of<Lottery>();
    body.Short(std::max(0, FreeGoldDraws - request.Daily<LotteryDay>().freeGold));
    body.Int(SecondsUntil(request, lottery.nextFreeGold)).Int(SecondsUntil(request, lottery.nextFreeDiamond));
    body.Int(GoldOneCost).Int(GoldTenCost).Int(DiamondOneCost).Int(DiamondTenCost);
}

static const DailyTask lotteryDraws(TaskKind::Lottery);

static const Reply lotteryInfo(1182, [](Request& request, Body& body) { WriteLottery(request, body); });

static const Reply draw(1181, [](Request& request, Body& body) {
    const int type = request.Int("lotteryType");
    const bool isFirst = type == DiamondFree && request.role->Of<Lottery>().nextFreeDiamond == 0;
    if (type == GoldFree) {
        if (!TakeFreeGold(request, body)) return;
    } else if (type == DiamondFree) {
        if (!TakeFreeDiamond(request, body)) return;
    } else {
        Pay(request, body, type);
    }
    const bool forGold = type == GoldOne || type == GoldTen || type == GoldFree;
    const std::span<const Lot> pool = forGold ? std::span<const Lot>(GoldPool) : DiamondPool;
    const bool isMany = type == GoldTen || type == DiamondTen || type == Ticket;
    const int count = isMany ? Many : 1;
    CountTask(request, TaskKind::Lottery, count);
    body.Int(count);
    // The last of ten draws always brings a hero.
    for (int place = 0; place < count; ++place) {
        body.Short(place);
        if (isFirst) {
            GiveHero(request, body, FirstGuest);
        } else if (isMany && place == Many - 1) {
            Give(request, body, DrawFrom(forGold ? std::span(HeroPool).first(1) : std::span(HeroPool), request));
        } else {
            Give(request, body, DrawFrom(pool, request));
        }
    }
});

}  // namespace local_server
