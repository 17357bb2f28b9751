// The arena: ten thousand ranks with a lord each. The winner of a battle takes over the rank of a lord above him, who
// gets the winner's rank.
#include "replies/Arena.h"

#include <algorithm>
#include <cmath>
#include <map>

#include "Armies.h"
#include "BattleAward.h"
#include "Lords.h"
#include "PendingBattle.h"
#include "Records.h"
#include "replies/Guides.h"
#include "replies/Mails.h"
#include "replies/Ranks.h"
#include "replies/Tasks.h"

namespace local_server {

namespace {

enum Outcome { Started = 0, InCooldown = 1, NoFightsLeft = 2 };
enum Purpose { Attack = 0, Defence = 1 };
enum PlanType { DefencePlan = 2, AttackPlan = 3 };

constexpr int Posts = 10000, FirstLord = 100000;
constexpr int FightsADay = 5, PurchasesADay = 5;
constexpr int SecondsAfterDefeat = 300, PriceOfHaste = 50;
constexpr int64_t Day = 86400, HourOfAward = 21 * 3600;
constexpr int AwardMail = 11;

struct Arena {
    int rank = 0;  // 0 before the first visit to the arena
    int best = 0;
    std::map<int, int> moved;  // original rank of each moved lord, by his current rank
    std::map<int, Lineup> lineups;
    std::map<int, Plan> plans;
    int64_t restsUntil = 0;
    int64_t settledUntil = 0;  // date of the last award that was sent
    PendingBattle fight;       // `fight.target` is the opponent's rank
};

struct ArenaDay {
    int fought = 0;
    int bought = 0;
    int won = 0;
    int Left() const { return FightsADay + bought - fought; }
    int Price() const { return 20 * (bought + 1); }
};

int LevelOf(int rank) {
    return static_cast<int>(std::lround(82 - 20 * std::log10(static_cast<double>(rank))));
}

// The initial rank, at which opponents are six levels below the player.
int EntryOf(int level) {
    return std::clamp(static_cast<int>(std::pow(10, (88 - level) / 20.0)), 2, Posts);
}

Role LordAt(const Request& request, const Arena& arena, int rank) {
    const auto moved = arena.moved.find(rank);
    const int home = moved == arena.moved.end() ? rank : moved->second;
    return MakeLord(request.world, FirstLord + home, LevelOf(home));
}

void TakePost(Arena& arena, int rank) {
    const auto moved = arena.moved.find(rank);
    arena.moved[arena.rank] = moved == arena.moved.end() ? rank : moved->second;
    arena.moved.erase(rank);
    arena.rank = rank;
}

std::vector<std::pair<int, int>> AwardOf(const Request& request, int rank) {
    for (const auto& [high, row] : request.world.tables.Get("offpvpRewardDaily", "high")) {
        const int low = row.Int("low");
        if (rank >= high && (low == 0 || rank <= low)) return row.Pairs("rewardItem");
    }
    return {};
}

// On some nights an NPC lord from a lower rank attacks. A strong defence keeps the rank.
void DefendAtNight(const Request& request, Arena& arena) {
    const int below = std::min(Posts, arena.rank + 1 + arena.rank / 10);
    if (below == arena.rank || request.world.random() % 3 != 0) return;
    Role challenger = LordAt(request, arena, below);
    const auto strength = static_cast<float>(90 + request.world.random() % 31) / 100;
    const Lineup defence = WithoutFormation(request, arena.lineups[Defence]);
    const int ours = PowerOf(request.world, *request.role, defence);
    if (strength * static_cast<float>(PowerOf(request.world, challenger, challenger.lineup)) > static_cast<float>(ours))
        TakePost(arena, below);
}

// Sends the awards for each evening since the last visit, up to seven, with the date of that evening.
void SettleDays(const Request& request, Arena& arena) {
    constexpr int64_t MostAwards = 7;
    const int64_t evening = request.world.Midnight() + HourOfAward;
    const int64_t last = evening <= request.world.Now() ? evening : evening - Day;
    if (arena.settledUntil == 0) arena.settledUntil = last;
    for (int64_t day = std::max(arena.settledUntil + Day, last - (MostAwards - 1) * Day); day <= last; day += Day) {
        SendMail(request.world, *request.role,
                 {.typeId = AwardMail,
                  .time = day,
                  .words = {std::to_string(arena.rank)},
                  .attachments = AwardOf(request, arena.rank)});
        DefendAtNight(request, arena);
    }
    arena.settledUntil = last;
}

Arena& ArenaOf(const Request& request) {
    Arena& arena = request.role->Of<Arena>();
    if (arena.rank == 0) {
        arena.rank = arena.best = EntryOf(request.role->level);
        arena.lineups[Attack] = arena.lineups[Defence] = request.role->lineup;
    }
    SettleDays(request, arena);
    return arena;
}

int64_t RestOf(const Request& request, const Arena& arena) {
    return std::max<int64_t>(0, arena.restsUntil - request.world.Now());
}

// Three random lords above the player, or the next ones if he is near the top.
std::vector<int> OpponentsOf(World& world, int rank) {
    std::vector<int> posts;
    for (const int percent : {92, 84, 70}) {
        const int reach = 1 + rank * 8 / 100;
        int post = std::min(rank - 1, rank * percent / 100 + static_cast<int>(world.random() % reach));
        while (post > 0 && std::ranges::count(posts, post)) --post;
        if (post > 0) posts.push_back(post);
    }
    for (int post = rank + 1; posts.size() < 3; ++post) posts.push_back(post);
    return posts;
}

int PostOf(const Arena& arena, int lord) {
    const int home = std::max(lord, FirstLord) - FirstLord;
    for (const auto& [post, from] : arena.moved) {
        if (from == home) return post;
    }
    if (home < 1 || home > Posts || home == arena.rank) Refuse("没有找到这位主公");
    return home;
}

void WritePlayer(const Request& request, Body& body, Role& lord, const Lineup& lineup, int rank) {
    body.Int(lord.id).Int(PowerOf(request.world, lord, lineup)).Int(rank).Text(lord.nickname);
    body.Short(lord.lordTypeId).Short(lord.level).Text(lord.icon);
}

void WriteLordAt(const Request& request, Body& body, const Arena& arena, int rank) {
    Role lord = LordAt(request, arena, rank);
    WritePlayer(request, body, lord, lord.lineup, rank);
}

}  // namespace

int ArenaWinsToday(const Request& request) {
    return request.Daily<ArenaDay>().won;
}

int ArenaRank(const Request& request) {
    return ArenaOf(request).rank;
}

static const DailyTask arenaFights(TaskKind::ArenaFights);
static const Guide arenaOpens(14);
static const DueMail rankAward([](const Request& request) {
    if (request.role->Of<Arena>().rank > 0) ArenaOf(request);
});

// Reports at least one attempt left while a battle can be started again because the reply to its start was lost.
static const Reply info(1132, [](Request& request, Body& body) {
    const Arena& arena = ArenaOf(request);
    const auto& today = request.Daily<ArenaDay>();
    const int left = std::max(today.Left(), int{arena.fight.CanBeginAgain(request.world)});
    body.Int(arena.rank).Int(RestOf(request, arena)).Short(left).Int(today.Price());
    body.Short(PurchasesADay - today.bought);
});

static const Reply opponents(1130, [](Request& request, Body& body) {
    const Arena& arena = ArenaOf(request);
    body.List(OpponentsOf(request.world, arena.rank), [&](int rank) { WriteLordAt(request, body, arena, rank); });
});

static const Reply rankList(1135, [](Request& request, Body& body) {
    Arena& arena = ArenaOf(request);
    const int first = std::max(1, request.Int("startRank")), last = std::clamp(request.Int("endRank"), 0, Posts);
    body.Int(std::max(0, last - first + 1));
    for (int rank = first; rank <= last; ++rank) {
        if (rank == arena.rank)
            WritePlayer(request, body, *request.role, WithoutFormation(request, arena.lineups[Defence]), rank);
        else
            WriteLordAt(request, body, arena, rank);
    }
});

static const RankedElsewhere arenaRanks(
    Ranking::Arena,
    [](const Request& request, int count, RankedLord& own) {
        const Arena& arena = ArenaOf(request);
        own = RankOf(*request.role, arena.rank, 0);
        std::vector<RankedLord> lords;
        for (int rank = 1; rank <= count; ++rank)
            lords.push_back(rank == arena.rank ? own : RankOf(LordAt(request, arena, rank), rank, 0));
        return lords;
    },
    [](const Request& request, int id) -> std::optional<Role> {
        if (id <= FirstLord || id > FirstLord + Posts) return {};
        return LordAt(request, ArenaOf(request), PostOf(ArenaOf(request), id));
    });

static const Reply opponentLineup(1134, [](Request& request, Body& body) {
    Arena& arena = ArenaOf(request);
    if (request.Int("targetId") == request.role->id) {
        WriteArmy(request, body, {request.role, WithoutFormation(request, arena.lineups[Defence]), {}});
        return;
    }
    if (Role* neighbour = FindLord(request.world, request.Int("targetId"))) {
        WriteArmy(request, body, Army::Of(*neighbour));
        return;
    }
    std::optional<Role> lord = FindRanked(request, request.Int("targetId"));
    if (!lord) Refuse("没有找到这位主公");
    WriteArmy(request, body, Army::Of(*lord));
});

static const Reply lineup(1136, [](Request& request, Body& body) {
    const int purpose = request.Int("zhenRongType");
    body.Short(purpose);
    WriteLineup(body, WithoutFormation(request, ArenaOf(request).lineups[purpose]));
});

static const Reply saveLineup(1129, [](Request& request, Body& body) {
    ArenaOf(request).lineups[request.Int("zhenRongType")] = ReadAttackers(request);
    body.Short(0);
});

static const Reply plan(1220, [](Request& request, Body& body) {
    WritePlan(body, ArenaOf(request).plans[request.Int("sType")]);
});

static const Reply savePlan(1221, [](Request& request, Body& body) {
    ArenaOf(request).plans[request.Int("sType")] = ReadPlan(request);
    body.Int(0);
});

static const Reply begin(1127, [](Request& request, Body& body) {
    Arena& arena = ArenaOf(request);
    auto& today = request.Daily<ArenaDay>();
    const int post = PostOf(arena, request.Int("targetUserId"));
    const int64_t rest = RestOf(request, arena);
    const bool isNew = !arena.fight.CanBeginAgain(request.world);
    const Outcome status = rest > 0 ? InCooldown : isNew && today.Left() <= 0 ? NoFightsLeft : Started;
    if (status == Started) {
        arena.lineups[Attack] = ReadAttackers(request);
        today.fought += isNew;
        arena.fight.Begin(request.world, post, isNew);
    }
    body.Short(status).Int(rest).Short(today.Left());
    if (status != Started) return;
    Role lord = LordAt(request, arena, post);
    WriteFight(request, body, {request.role, arena.lineups[Attack], arena.plans[AttackPlan]}, Army::Of(lord));
});

// A victory brings arena currency, and a new best rank also one diamond for each rank gained.
static const Reply end(1131, [](Request& request, Body& body) {
    Arena& arena = ArenaOf(request);
    if (arena.fight.target == 0) return arena.fight.ResendReply(body);
    CountTask(request, TaskKind::ArenaFights);
    const int post = arena.fight.target;
    const bool won = request.Int("battleResult") == Win;
    body.Short(won ? Win : Lose);
    if (won) {
        ++request.Daily<ArenaDay>().won;
        constexpr int CoinsOfWin = 20, GoldOfWin = 2000, MostDiamonds = 100;
        if (post < arena.rank) TakePost(arena, post);
        const int passed = std::max(0, arena.best - arena.rank);
        body.Int(arena.rank).Int(arena.best);
        arena.best -= passed;
        GiveBattleRewards(
            request, body,
            {.gold = GoldOfWin, .diamonds = std::min(passed, MostDiamonds), .items = {{ArenaCurrency, CoinsOfWin}}});
    } else {
        arena.restsUntil = request.world.Now() + SecondsAfterDefeat;
    }
    arena.fight.End(body);
});

static const Reply buyFight(1137, [](Request& request, Body& body) {
    const Arena& arena = ArenaOf(request);
    auto& today = request.Daily<ArenaDay>();
    if (today.bought >= PurchasesADay) Refuse("今天的购买次数已经用完了");
    const Change paid = request.role->Pay(Diamond, today.Price());
    ++today.bought;
    body.Int(RestOf(request, arena)).Short(today.Left()).Int(today.Price()).Short(PurchasesADay - today.bought);
    body.Int(paid.count);
});

static const Reply endRest(1138, [](Request& request, Body& body) {
    Arena& arena = ArenaOf(request);
    if (RestOf(request, arena) == 0) Refuse("现在就可以挑战");
    const Change paid = request.role->Pay(Diamond, PriceOfHaste);
    arena.restsUntil = 0;
    body.Short(request.Daily<ArenaDay>().Left()).Int(paid.count);
});

}  // namespace local_server
