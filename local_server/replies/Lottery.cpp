// Requests 1181 and 1182: the lottery. There are two pools of weighted prizes.
#include "replies/Lottery.h"

#include <algorithm>
#include <span>

#include "Records.h"
#include "replies/Heroes.h"
#include "replies/Tasks.h"

namespace local_server {

namespace {

// These values come from the client as `lotteryType` and are sent back in the reply, so they can't
// be renumbered alone.
enum DrawType {
    GoldOne = 1,
    GoldTen = 2,
    DiamondOne = 4,
    DiamondTen = 5,
    GoldFree = 11,
    DiamondFree = 12,
    Ticket = 13
};
// First number of the reply to a draw. The two cooldown results are followed by the seconds left.
enum DrawResult { Drawn = 0, NoGoldFreeTimes = 1, GoldFreeInCd = 2, DiamondFreeInCd = 3 };
enum AwardType { HeroAward = 0, ItemAward = 1 };

constexpr int FreeGoldDraws = 5;                                               // per day
constexpr int FreeGoldCooldown = 10 * 60, FreeDiamondCooldown = 24 * 60 * 60;  // cooldowns in seconds
// `WriteLotteryInfo` shows these prices and `PayForDraw` charges them. Ten draws at once are
// cheaper than ten single ones: 90000 instead of 100000 gold, 2580 instead of 2800 diamonds.
constexpr int GoldOneCost = 10000, GoldTenCost = 90000, DiamondOneCost = 280, DiamondTenCost = 2580;
constexpr int TicketId = 400, DrawsAtOnce = 10;
constexpr int FirstFreeHero = 126;  // hero of a new player's first free diamond draw

// A prize: an amount of an item, a hero of a rarity, or soul stones of such a hero. Only drawn by lords in a range of
// levels.
struct Prize {
    // Chance relative to the other prizes of the pool that the lord's level allows.
    int weight;
    int item = 0, count = 1;
    // If a rarity is set, `GivePrize` ignores `item`. It looks at `heroRarity` first, and a hero
    // comes once whatever `count` says.
    int heroRarity = 0;
    int soulStoneRarity = 0;
    int minLordLevel = 1, maxLordLevel = 99;
};
// The prizes for levels up to 34 and those from 35 on both add up to 42, and the prizes for all
// levels to 58. Each lord up to level 99 thus draws from a total of 100, and a weight reads as a
// percentage. A change to one group shifts the chances of the others.
constexpr Prize GoldPool[] = {
    {.weight = 24, .item = 331, .count = 5, .maxLordLevel = 34},
    {.weight = 14, .item = 332, .count = 2, .maxLordLevel = 34},
    {.weight = 4, .item = 314, .count = 1, .maxLordLevel = 34},
    {.weight = 4, .item = 302, .count = 1, .minLordLevel = 35},
    {.weight = 4, .item = 303, .count = 1, .minLordLevel = 35},
    {.weight = 4, .item = 304, .count = 1, .minLordLevel = 35},
    {.weight = 18, .item = 322, .count = 3, .minLordLevel = 35},
    {.weight = 4, .item = 300, .count = 1, .minLordLevel = 35},
    {.weight = 8, .count = 1, .soulStoneRarity = 1, .minLordLevel = 35},
    {.weight = 12, .item = 311, .count = 3},
    {.weight = 10, .item = 341, .count = 1},
    {.weight = 8, .item = 301, .count = 1},
    {.weight = 6, .item = 320, .count = 1},
    {.weight = 14, .count = 2, .soulStoneRarity = 3},
    {.weight = 5, .count = 1, .soulStoneRarity = 2},
    {.weight = 3, .heroRarity = 3},
};
// The weights add up to 97, so a hero of rarity 1 has a chance of 3 in 97, and a hero of any
// rarity 25 in 97.
constexpr Prize DiamondPool[] = {
    {.weight = 14, .item = 332, .count = 10},
    {.weight = 8, .item = 333, .count = 4},
    {.weight = 10, .item = 300, .count = 3},
    {.weight = 8, .item = 343, .count = 8},
    {.weight = 6, .item = 315, .count = 1},
    {.weight = 18, .count = 5, .soulStoneRarity = 2},
    {.weight = 8, .count = 4, .soulStoneRarity = 1},
    {.weight = 12, .heroRarity = 3},
    {.weight = 10, .heroRarity = 2},
    {.weight = 3, .heroRarity = 1},
};
// Prizes for the last of ten draws, with chances of 48, 40 and 12 percent. Rarity 3 must stay
// first, because ten gold draws use only the first entry.
constexpr Prize HeroPool[] = {
    {.weight = 12, .heroRarity = 3}, {.weight = 10, .heroRarity = 2}, {.weight = 3, .heroRarity = 1}};

const Prize& PickPrize(std::span<const Prize> pool, const Request& request) {
    std::vector<int> weights;
    for (const Prize& prize : pool) {
        const int level = request.role->level;
        // A prize outside the lord's level range gets weight 0 instead of being left out, so that
        // the drawn index still fits `pool`. At least one weight must be positive.
        weights.push_back(level >= prize.minLordLevel && level <= prize.maxLordLevel ? prize.weight : 0);
    }
    return pool[std::discrete_distribution<size_t>(weights.begin(), weights.end())(request.world.random)];
}

int PickHeroOfRarity(World& world, int rarity) {
    const int hero = PickRandomHero(world, rarity);
    // 0 means that no hero of this rarity was found.
    if (hero == 0) Refuse("招募失败");
    return hero;
}

void WriteItemChange(Body& body, const ItemChange& change) {
    body.Short(change.typeId).Short(change.difference).Int(change.count);
}

// A hero that the role has already is replaced by his soul stones.
void GiveHero(const Request& request, Body& body, int typeId) {
    // Must be read before `AddHero`, after which the role has the hero in any case. The flag tells
    // the client whether hero data or an item change follows.
    const bool isDuplicate = request.role->HasHero(typeId);
    body.Short(HeroAward).Short(typeId).Short(1).Short(isDuplicate);
    if (!isDuplicate) {
        WriteHero(body, AddHero(request.world, *request.role, typeId));
        return;
    }
    const Row& row = HeroRow(request.world, typeId);
    // The number of soul stones depends on the star level with which the hero would have started.
    const Row& star = request.world.tables.Find("fighterStarParameter", "starlvl", row.Int("initStar"));
    WriteItemChange(body, request.role->GainItem(row.Int("soulStoneID"), star.Int("fighter2SoulStone")));
}

void GivePrize(const Request& request, Body& body, const Prize& prize) {
    if (prize.heroRarity) {
        GiveHero(request, body, PickHeroOfRarity(request.world, prize.heroRarity));
        return;
    }
    int item = prize.item;
    if (prize.soulStoneRarity) {
        // A hero is drawn only to find out whose soul stones are given; he doesn't join the role.
        item = HeroRow(request.world, PickHeroOfRarity(request.world, prize.soulStoneRarity)).Int("soulStoneID");
    }
    body.Short(ItemAward);
    WriteItemChange(body, request.role->GainItem(item, prize.count));
}

int SecondsUntil(const Request& request, int64_t time) {
    // A time in the past gives 0, so callers can treat 0 as available now.
    return static_cast<int>(std::max<int64_t>(0, time - request.world.Now()));
}

// Takes a free gold draw and writes how many are left. If none is available, writes the reason and returns false.
bool UseFreeGoldDraw(const Request& request, Body& body) {
    Lottery& lottery = request.role->Of<Lottery>();
    int& usedDraws = request.Daily<DailyLotteryData>().usedFreeGoldDraws;
    const int secondsLeft = SecondsUntil(request, lottery.nextFreeGoldDrawTime);
    // The daily limit is checked before the cooldown, so a player without draws left isn't shown a
    // countdown.
    if (usedDraws >= FreeGoldDraws) {
        body.Short(NoGoldFreeTimes);
    } else if (secondsLeft > 0) {
        body.Short(GoldFreeInCd).Int(secondsLeft);
    } else {
        ++usedDraws;
        lottery.nextFreeGoldDrawTime = request.world.Now() + FreeGoldCooldown;
        // After the first draw of a day this writes 4 draws left and a cooldown of 600 seconds.
        body.Short(Drawn).Short(GoldFree).Short(FreeGoldDraws - usedDraws).Int(FreeGoldCooldown);
        return true;
    }
    return false;
}

bool UseFreeDiamondDraw(const Request& request, Body& body) {
    // The initial time 0 lies in the past, so a new player's first draw is free at once. There is
    // no daily limit, only the cooldown of a day.
    int64_t& nextFreeTime = request.role->Of<Lottery>().nextFreeDiamondDrawTime;
    const int secondsLeft = SecondsUntil(request, nextFreeTime);
    if (secondsLeft > 0) {
        body.Short(DiamondFreeInCd).Int(secondsLeft);
        return false;
    }
    nextFreeTime = request.world.Now() + FreeDiamondCooldown;
    body.Short(Drawn).Short(DiamondFree).Int(FreeDiamondCooldown);
    return true;
}

// Charges a paid draw and writes the head of its reply. The free types are handled before and
// aren't in the price table.
void PayForDraw(const Request& request, Body& body, int type) {
    struct DrawPrice {
        int type, currency, cost;
    };
    constexpr DrawPrice DrawPrices[] = {{GoldOne, Gold, GoldOneCost},
                                        {GoldTen, Gold, GoldTenCost},
                                        {DiamondOne, Diamond, DiamondOneCost},
                                        {DiamondTen, Diamond, DiamondTenCost},
                                        {Ticket, TicketId, 1}};
    const auto* price = std::ranges::find(DrawPrices, type, &DrawPrice::type);
    if (price == std::end(DrawPrices)) Refuse("没有这种招募");
    const ItemChange paid = request.role->PayItem(price->currency, price->cost);
    const bool isGold = price->currency == Gold;
    body.Short(Drawn).Short(type).Short(!isGold).Int(price->cost);
    // For a ticket this is the number of diamonds, not of tickets left.
    body.Int(type == Ticket ? request.role->ItemCount(Diamond) : paid.count);
}

}  // namespace

void WriteLotteryInfo(const Request& request, Body& body) {
    const Lottery& lottery = request.role->Of<Lottery>();
    body.Short(std::max(0, FreeGoldDraws - request.Daily<DailyLotteryData>().usedFreeGoldDraws));
    body.Int(SecondsUntil(request, lottery.nextFreeGoldDrawTime))
        .Int(SecondsUntil(request, lottery.nextFreeDiamondDrawTime));
    body.Int(GoldOneCost).Int(GoldTenCost).Int(DiamondOneCost).Int(DiamondTenCost);
}

static const DailyTask lotteryTask(TaskKind::Lottery);

static const Reply lotteryInfo(1182, [](Request& request, Body& body) { WriteLotteryInfo(request, body); });

static const Reply drawLottery(1181, [](Request& request, Body& body) {
    const int type = request.Int("lotteryType");
    // Must be read before `UseFreeDiamondDraw`, which replaces the 0 of a player who has never
    // used this draw.
    const bool isFirstFreeDraw = type == DiamondFree && request.role->Of<Lottery>().nextFreeDiamondDrawTime == 0;
    if (type == GoldFree) {
        // The helper has already written the reason, which is then the whole reply.
        if (!UseFreeGoldDraw(request, body)) return;
    } else if (type == DiamondFree) {
        if (!UseFreeDiamondDraw(request, body)) return;
    } else {
        PayForDraw(request, body, type);
    }
    const bool isGoldDraw = type == GoldOne || type == GoldTen || type == GoldFree;
    // Tickets draw from the diamond pool. One side needs the explicit span, since the two arrays
    // differ in length and have no common type.
    const std::span<const Prize> pool = isGoldDraw ? std::span<const Prize>(GoldPool) : DiamondPool;
    const bool isMultiDraw = type == GoldTen || type == DiamondTen || type == Ticket;
    const int count = isMultiDraw ? DrawsAtOnce : 1;
    // Ten draws at once count as ten steps of the task.
    AddTaskProgress(request, TaskKind::Lottery, count);
    body.Int(count);
    // The last of ten draws always brings a hero.
    for (int drawIndex = 0; drawIndex < count; ++drawIndex) {
        body.Short(drawIndex);
        if (isFirstFreeDraw) {
            GiveHero(request, body, FirstFreeHero);
        } else if (isMultiDraw && drawIndex == DrawsAtOnce - 1) {
            // For gold the pool is cut to its first entry, so the guaranteed hero has rarity 3.
            // Diamond and ticket draws can bring all three rarities.
            GivePrize(request, body,
                      PickPrize(isGoldDraw ? std::span(HeroPool).first(1) : std::span(HeroPool), request));
        } else {
            GivePrize(request, body, PickPrize(pool, request));
        }
    }
});

}  // namespace local_server
