// The arena: ten thousand ranks with a lord each. The winner of a battle takes over the rank of a lord above him, who
// gets the winner's rank.
#include "replies/Arena.h"

#include <algorithm>
#include <cmath>
#include <map>
#include <numeric>

#include "Armies.h"
#include "BattleRewards.h"
#include "Lords.h"
#include "PendingBattle.h"
#include "Records.h"
#include "replies/Chapters.h"
#include "replies/Guides.h"
#include "replies/Mails.h"
#include "replies/Ranks.h"
#include "replies/Tasks.h"

namespace local_server {

namespace {

// Status in the reply of startArenaFight; with any but Started, the reply ends without battle
// data.
enum FightStartResult { Started = 0, InCooldown = 1, NoFightsLeft = 2 };
enum LineupPurpose { Attack = 0, Defence = 1 };
enum CastPlanType { DefencePlan = 2, AttackPlan = 3 };

// An NPC lord's id is FirstLordId plus his original rank, so the ids run from 100001 to 110000.
constexpr int RankCount = 10000, FirstLordId = 100000;
constexpr int FightsPerDay = 5, PurchasesPerDay = 5;
constexpr int DefeatCooldownSeconds = 300, CooldownSkipPrice = 50;
constexpr int64_t SecondsPerDay = 86400;
constexpr int AwardMailType = 11, LostRankMailType = 21;

// Each role has an arena of his own. Just the player's rank and the moved lords are stored; the
// other lords are derived from their rank when needed.
struct Arena {
    int rank = 0;  // 0 until the role takes part
    int bestRank = 0;
    // A rank without an entry is held by its original lord. The player's own rank has no entry.
    std::map<int, int> originalRankByCurrentRank;  // original rank of each moved lord, by his current rank
    std::map<int, Lineup> lineups;
    std::map<int, CastPlan> plans;
    std::vector<int> offeredRanks;  // ranks of the opponents that the player sees
    int64_t cooldownEndTime = 0;
    int64_t lastAwardTime = 0;  // date of the last award that was sent
    PendingBattle fight;        // `fight.target` is the opponent's rank
};

struct DailyArenaData {
    int fightCount = 0;
    int purchaseCount = 0;
    int winCount = 0;
    // Bought fights add to the five free ones: after 5 fights and 1 purchase, 5 + 1 - 5 = 1 is
    // left.
    int FightsLeft() const { return FightsPerDay + purchaseCount - fightCount; }
    // 20 diamonds for the first purchase of the day, 40 for the second, up to 100 for the fifth.
    int PurchasePrice() const { return 20 * (purchaseCount + 1); }
};

int LordLevelAtRank(int rank) {
    // Each tenfold rank lowers the level by 20: rank 1 has level 82, rank 10 level 62 and rank
    // 10000 level 2.
    return static_cast<int>(std::lround(82 - 20 * std::log10(static_cast<double>(rank))));
}

// The initial rank, at which opponents are six levels below the player.
int InitialRank(int level) {
    // Solves LordLevelAtRank for the player's level minus 6. At level 28, 10^(60 / 20) gives rank
    // 1000, whose lord has level 82 - 60 = 22. Low levels are cut to rank 10000, and rank 1 is
    // never given at the start.
    return std::clamp(static_cast<int>(std::pow(10, (88 - level) / 20.0)), 2, RankCount);
}

// The rank at which the lord who now has this rank started.
int OriginalRankOf(const Arena& arena, int rank) {
    const auto ranks = arena.originalRankByCurrentRank.find(rank);
    return ranks == arena.originalRankByCurrentRank.end() ? rank : ranks->second;
}

// Builds the lord anew from his original rank, so he keeps his id and level when he moves.
Role CreateLordAtRank(const Request& request, const Arena& arena, int rank) {
    const int originalRank = OriginalRankOf(arena, rank);
    return CreateNpcLord(request.world, FirstLordId + originalRank, LordLevelAtRank(originalRank));
}

void TakeOverRank(Arena& arena, int rank) {
    // The lord of the new rank moves to the player's old one, so this must come before arena.rank
    // changes. If the player goes from rank 500 to 400, lord 400 is noted at 500; going on to 300
    // notes lord 300 at 400.
    arena.originalRankByCurrentRank[arena.rank] = OriginalRankOf(arena, rank);
    // The player holds this rank now, so a former entry would name a lord who has left it.
    arena.originalRankByCurrentRank.erase(rank);
    arena.rank = rank;
}

std::vector<std::pair<int, int>> FindRankAward(const Request& request, int rank) {
    for (const auto& [high, row] : request.world.tables.Get("offpvpRewardDaily", "high")) {
        // The row's key is the first rank of its range and this the last; 0 means that the range
        // has no end.
        const int lastRank = row.Int("low");
        if (rank >= high && (lastRank == 0 || rank <= lastRank)) return row.Pairs("rewardItem");
    }
    return {};
}

// On some nights an NPC lord from a lower rank attacks. A strong defence keeps the rank.
void SimulateNightAttack(const Request& request, Arena& arena, int64_t time) {
    // The challenger stands about a tenth below: for rank 100, 100 + 1 + 10 = 111. At rank 10000
    // nobody is left below, so no attack happens; otherwise one takes place on about one night in
    // three.
    const int challengerRank = std::min(RankCount, arena.rank + 1 + arena.rank / 10);
    if (challengerRank == arena.rank || request.world.random() % 3 != 0) return;
    Role challenger = CreateLordAtRank(request, arena, challengerRank);
    const Lineup defence = RemoveFormationHeroes(request, arena.lineups[Defence]);
    if (!DoesAttackerWin(request.world, LineupPower(request.world, challenger, challenger.lineup),
                         LineupPower(request.world, *request.role, defence)))
        return;
    TakeOverRank(arena, challengerRank);
    SendMail(
        request.world, *request.role,
        {.typeId = LostRankMailType, .time = time, .words = {challenger.nickname, std::to_string(challengerRank)}});
}

// Sends the awards for each evening since the last visit, up to seven, with the date of that evening.
void SendMissedAwards(const Request& request, Arena& arena) {
    constexpr int64_t MaxAwards = 7;
    const int64_t todaysAwardTime = request.world.Midnight() + AwardTimeOfDay;
    // The most recent evening whose award time has passed: today's, or else yesterday's.
    const int64_t latestAwardTime =
        todaysAwardTime <= request.world.Now() ? todaysAwardTime : todaysAwardTime - SecondsPerDay;
    // On the first visit there is nothing to catch up on; awards begin with the next evening.
    if (arena.lastAwardTime == 0) arena.lastAwardTime = latestAwardTime;
    // Begins after the last award, but at most six days before the latest one. After ten days
    // away, seven mails are sent and the three older evenings lapse.
    for (int64_t awardTime =
             std::max(arena.lastAwardTime + SecondsPerDay, latestAwardTime - (MaxAwards - 1) * SecondsPerDay);
         awardTime <= latestAwardTime; awardTime += SecondsPerDay) {
        // The award is for the rank before this night's attack; a lost rank counts from the next
        // evening on.
        SendMail(request.world, *request.role,
                 {.typeId = AwardMailType,
                  .time = awardTime,
                  .words = {std::to_string(arena.rank)},
                  .attachments = FindRankAward(request, arena.rank)});
        SimulateNightAttack(request, arena, awardTime);
    }
    arena.lastAwardTime = latestAwardTime;
}

// The arena as the role sees it. Once he has unlocked it, he takes part from his first look on; before, his rank is 0.
Arena& ViewArena(const Request& request) {
    Arena& arena = request.role->Of<Arena>();
    if (arena.rank == 0) {
        if (!IsUnlocked(request, Feature::Arena)) return arena;
        // bestRank starts at the same value, so that merely entering doesn't count as gained
        // ranks, which bring diamonds.
        arena.rank = arena.bestRank = InitialRank(request.role->level);
        arena.lineups[Attack] = arena.lineups[Defence] = request.role->lineup;
    }
    // May change the rank through night attacks, so it comes before callers use it.
    SendMissedAwards(request, arena);
    return arena;
}

// Refuses the request if the role hasn't unlocked the arena.
Arena& GetArena(const Request& request) {
    CheckUnlocked(request, Feature::Arena);
    return ViewArena(request);
}

int64_t CooldownSecondsLeft(const Request& request, const Arena& arena) {
    return std::max<int64_t>(0, arena.cooldownEndTime - request.world.Now());
}

// Three random lords above the player. At the top, lords below him fill the list. There is always more than one choice,
// since a refresh shows other lords.
std::vector<int> PickOpponentRanks(World& world, int rank) {
    std::vector<int> opponentRanks;
    constexpr int LastTopRank = 12;  // up to it, the ranges below would consist of a single rank each
    if (rank <= LastTopRank) {
        const auto pickBetween = [&](int first, int last, std::ptrdiff_t maxCount) {
            std::vector<int> ranks(static_cast<size_t>(last - first + 1));
            std::iota(ranks.begin(), ranks.end(), first);
            std::ranges::sample(ranks, std::back_inserter(opponentRanks), maxCount, world.random);
        };
        pickBetween(std::max(1, rank - 6), rank - 1, rank == 4 ? 2 : 3);  // not always the only three above him
        // Fills up to three from below: the player at rank 2 gets rank 1 and two of ranks 3 to 12.
        pickBetween(rank + 1, rank + 10, 3 - std::ssize(opponentRanks));
        return opponentRanks;
    }
    for (const int percent : {92, 84, 70}) {
        const int randomRange = 1 + rank * 8 / 100;
        // At rank 1000, randomRange is 81 and the three picks fall in 920 to 999, 840 to 920 and
        // 700 to 780. The cap keeps the player's own rank out; a repeated rank moves up until it
        // is free.
        int opponentRank = std::min(rank - 1, rank * percent / 100 + static_cast<int>(world.random() % randomRange));
        while (std::ranges::count(opponentRanks, opponentRank)) --opponentRank;
        opponentRanks.push_back(opponentRank);
    }
    return opponentRanks;
}

int FindRankOfLord(const Arena& arena, int lordId) {
    const int originalRank = std::max(lordId, FirstLordId) - FirstLordId;
    for (const auto& [opponentRank, movedRank] : arena.originalRankByCurrentRank) {
        if (movedRank == originalRank) return opponentRank;
    }
    // A lord without an entry still has his original rank, which can't be the one that the player
    // holds.
    if (originalRank < 1 || originalRank > RankCount || originalRank == arena.rank) Refuse("没有找到这位主公");
    return originalRank;
}

void WritePlayer(const Request& request, Body& body, Role& lord, const Lineup& lineup, int rank) {
    body.Int(lord.id).Int(LineupPower(request.world, lord, lineup)).Int(rank).Text(lord.nickname);
    body.Short(lord.lordTypeId).Short(lord.level).Text(lord.icon);
}

void WriteLordAtRank(const Request& request, Body& body, const Arena& arena, int rank) {
    Role lord = CreateLordAtRank(request, arena, rank);
    WritePlayer(request, body, lord, lord.lineup, rank);
}

}  // namespace

int ArenaWinsToday(const Request& request) {
    return request.Daily<DailyArenaData>().winCount;
}

// 0 while the arena is locked. Looking at the rank can also enter the role and send missed awards.
int ArenaRank(const Request& request) {
    return ViewArena(request).rank;
}

static const DailyTask arenaFightTask(TaskKind::ArenaFights);
static const Guide arenaGuide(14);
static const DueMailSender rankAwardMail([](const Request& request) {
    // Just for roles who already take part; without the check, this would enter a role as soon as
    // the arena is unlocked.
    if (request.role->Of<Arena>().rank > 0) ViewArena(request);
});

// Reports at least one attempt left while a battle can be started again because the reply to its start was lost.
static const Reply arenaInfo(1132, [](Request& request, Body& body) {
    const Arena& arena = GetArena(request);
    const auto& today = request.Daily<DailyArenaData>();
    const int fightsLeft = std::max(today.FightsLeft(), int{arena.fight.CanRestart(request.world)});
    body.Int(arena.rank).Int(CooldownSecondsLeft(request, arena)).Short(fightsLeft).Int(today.PurchasePrice());
    body.Short(PurchasesPerDay - today.purchaseCount);
});

static const Reply arenaOpponents(1130, [](Request& request, Body& body) {
    Arena& arena = GetArena(request);
    // The loop below draws until the list differs, which ends because PickOpponentRanks has more
    // than one possible result.
    const std::vector<int> previousRanks = arena.offeredRanks;
    while (arena.offeredRanks == previousRanks) arena.offeredRanks = PickOpponentRanks(request.world, arena.rank);
    body.List(arena.offeredRanks, [&](int rank) { WriteLordAtRank(request, body, arena, rank); });
});

static const Reply arenaRankList(1135, [](Request& request, Body& body) {
    Arena& arena = ViewArena(request);
    // Remembered for opponentLineup, which shows the defence lineup if the player looks at himself
    // from this list.
    request.role->Of<LastRankList>().list = Ranking::Arena;
    const int firstRank = std::max(1, request.Int("startRank")),
              lastRank = std::clamp(request.Int("endRank"), 0, RankCount);
    // Must equal the number of entries that follow; a start of 5 and an end of 3 give 0.
    body.Int(std::max(0, lastRank - firstRank + 1));
    for (int rank = firstRank; rank <= lastRank; ++rank) {
        if (rank == arena.rank)
            WritePlayer(request, body, *request.role, RemoveFormationHeroes(request, arena.lineups[Defence]), rank);
        else
            WriteLordAtRank(request, body, arena, rank);
    }
});

static const ExternalRankList arenaRanks(
    Ranking::Arena,
    [](const Request& request, int count, RankEntry& own) {
        const Arena& arena = ViewArena(request);
        if (arena.rank > 0) own = MakeRankEntry(*request.role, arena.rank, 0);
        std::vector<RankEntry> lords;
        for (int rank = 1; rank <= count; ++rank)
            lords.push_back(rank == arena.rank ? own : MakeRankEntry(CreateLordAtRank(request, arena, rank), rank, 0));
        return lords;
    },
    [](const Request& request, int id) -> std::optional<Role> {
        if (id <= FirstLordId || id > FirstLordId + RankCount) return {};
        const Arena& arena = ViewArena(request);
        return CreateLordAtRank(request, arena, FindRankOfLord(arena, id));
    });

static const Reply opponentLineup(1134, [](Request& request, Body& body) {
    if (request.Int("targetId") == request.role->id) {
        Arena& arena = ViewArena(request);
        const bool showsDefence = arena.rank > 0 && request.role->Of<LastRankList>().list == Ranking::Arena;
        const Lineup& lineup = showsDefence ? arena.lineups[Defence] : request.role->lineup;
        WriteArmySummary(request, body, {request.role, RemoveFormationHeroes(request, lineup), {}});
        return;
    }
    // Lords known to the world come first; otherwise one of the ranking lists may supply the lord,
    // as arenaRanks does above.
    if (Role* knownLord = FindLord(request.world, request.Int("targetId"))) {
        WriteArmySummary(request, body, Army::OfNpcLord(*knownLord));
        return;
    }
    std::optional<Role> lord = FindRankedLord(request, request.Int("targetId"));
    if (!lord) Refuse("没有找到这位主公");
    WriteArmySummary(request, body, Army::OfNpcLord(*lord));
});

static const Reply arenaLineup(1136, [](Request& request, Body& body) {
    const int purpose = request.Int("zhenRongType");
    body.Short(purpose);
    WriteLineup(body, RemoveFormationHeroes(request, GetArena(request).lineups[purpose]));
});

static const Reply saveArenaLineup(1129, [](Request& request, Body& body) {
    Lineup& lineup = GetArena(request).lineups[request.Int("zhenRongType")];
    lineup = KeepFormationHeroes(request, lineup, ReadAttackLineup(request));
    body.Short(0);
});

static const Reply arenaCastPlan(1220, [](Request& request, Body& body) {
    WriteCastPlan(body, GetArena(request).plans[request.Int("sType")]);
});

static const Reply saveArenaCastPlan(1221, [](Request& request, Body& body) {
    GetArena(request).plans[request.Int("sType")] = ReadCastPlan(request);
    body.Int(0);
});

static const Reply startArenaFight(1127, [](Request& request, Body& body) {
    Arena& arena = GetArena(request);
    auto& today = request.Daily<DailyArenaData>();
    const int opponentRank = FindRankOfLord(arena, request.Int("targetUserId"));
    const int64_t cooldownSeconds = CooldownSecondsLeft(request, arena);
    // If the reply to the start was lost, the same battle can be started again without using up an
    // attempt.
    const bool isNewFight = !arena.fight.CanRestart(request.world);
    // A lack of attempts is reported before the cooldown, but doesn't stop a restart.
    const FightStartResult status = isNewFight && today.FightsLeft() <= 0 ? NoFightsLeft
                                    : cooldownSeconds > 0                 ? InCooldown
                                                                          : Started;
    if (status == Started) {
        arena.lineups[Attack] = ReadAttackLineup(request);
        today.fightCount += isNewFight;
        arena.fight.StartBattle(request.world, opponentRank, isNewFight);
    }
    body.Short(status).Int(cooldownSeconds).Short(today.FightsLeft());
    if (status != Started) return;
    Role lord = CreateLordAtRank(request, arena, opponentRank);
    WriteLordBattle(request, body, {request.role, arena.lineups[Attack], arena.plans[AttackPlan]},
                    Army::OfNpcLord(lord));
});

// A victory brings arena currency, and a new best rank also one diamond for each rank gained.
static const Reply endArenaFight(1131, [](Request& request, Body& body) {
    Arena& arena = GetArena(request);
    // Without an open battle, this is a repeated request, which gets the stored reply instead of a
    // second reward.
    if (arena.fight.target == 0) return arena.fight.ResendReply(body);
    // Counted for defeats too.
    AddTaskProgress(request, TaskKind::ArenaFights);
    const int opponentRank = arena.fight.target;
    const bool won = request.Int("battleResult") == Win;
    body.Short(won ? Win : Lose);
    if (won) {
        ++request.Daily<DailyArenaData>().winCount;
        constexpr int CoinsPerWin = 20, GoldPerWin = 2000, MaxDiamonds = 100;
        // At the top, the player may also meet lords below him; beating them leaves his rank as it
        // is.
        if (opponentRank < arena.rank) TakeOverRank(arena, opponentRank);
        const int gainedRanks = std::max(0, arena.bestRank - arena.rank);
        // Sends the former best rank, so bestRank is updated after this. A best rank of 120 and a
        // new rank of 100 give 20 gained ranks and as many diamonds, with a limit of 100.
        body.Int(arena.rank).Int(arena.bestRank);
        arena.bestRank -= gainedRanks;
        GiveBattleRewards(request, body,
                          {.gold = GoldPerWin,
                           .diamonds = std::min(gainedRanks, MaxDiamonds),
                           .items = {{ArenaCurrency, CoinsPerWin}}});
    } else {
        arena.cooldownEndTime = request.world.Now() + DefeatCooldownSeconds;
    }
    // Stored last, when the body is complete, so that it can be sent again.
    arena.fight.StoreResultReply(body);
});

static const Reply buyArenaFight(1137, [](Request& request, Body& body) {
    const Arena& arena = GetArena(request);
    auto& today = request.Daily<DailyArenaData>();
    if (today.purchaseCount >= PurchasesPerDay) Refuse("今天的购买次数已经用完了");
    // The price depends on purchaseCount, so paying comes before the increment; the price sent
    // afterwards is that of the next purchase.
    const ItemChange paid = request.role->PayItem(Diamond, today.PurchasePrice());
    ++today.purchaseCount;
    body.Int(CooldownSecondsLeft(request, arena))
        .Short(today.FightsLeft())
        .Int(today.PurchasePrice())
        .Short(PurchasesPerDay - today.purchaseCount);
    body.Int(paid.count);
});

static const Reply skipArenaCooldown(1138, [](Request& request, Body& body) {
    Arena& arena = GetArena(request);
    if (CooldownSecondsLeft(request, arena) == 0) Refuse("现在就可以挑战");
    const ItemChange paid = request.role->PayItem(Diamond, CooldownSkipPrice);
    arena.cooldownEndTime = 0;
    body.Short(request.Daily<DailyArenaData>().FightsLeft()).Int(paid.count);
});

}  // namespace local_server
