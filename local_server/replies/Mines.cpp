// The mines: their owners, yields and battles. Time that has passed between requests is simulated on access.
#include "replies/Mines.h"

#include <algorithm>

#include "Lords.h"
#include "PendingBattle.h"
#include "Records.h"
#include "replies/Guides.h"
#include "replies/Ranks.h"
#include "replies/Stamina.h"
#include "replies/Tasks.h"

namespace local_server {

namespace {

constexpr int64_t Minute = 60, Hour = 60 * Minute, Day = 24 * Hour;
constexpr int64_t SafeAfterFight = 30 * Minute;
constexpr int64_t LengthOfVisit = 2 * Minute;  // duration of an NPC lord's attack
constexpr int HoursToRob = 3, HoursToExtra = 4;
constexpr int CostToOccupy = 19, CostToRob = 20;  // ids of the game parameters with the prices of attacks
constexpr int FightsOfLords = 5;                  // battle type of fights between two lords
enum { Lost = 1, Defended = 2, Robbed = 3 };      // types of mails about attacks

// Mine types by position: the poorest ones on the first page, the richest on the last.
constexpr int Kinds[][8] = {
    {1, 4, 7, 1, 4, 1, 7, 4}, {5, 2, 4, 8, 2, 1, 5, 2}, {2, 6, 5, 3, 8, 2, 5, 3}, {3, 6, 3, 8, 6, 3, 9, 6}};
constexpr int MinesOfPage = 8, MinesOfCity = MinesOfPage * std::size(Kinds);

constexpr std::pair<int, int> Extras[] = {{332, 3}, {Diamond, 10}, {311, 5}, {331, 10}, {Gold, 5000}};

// A repeatable pseudo-random number for a mine and a time.
unsigned Chance(const Mine& mine, int64_t time) {
    auto mixed =
        static_cast<uint64_t>(mine.id) * 0x9E3779B97F4A7C15u + static_cast<uint64_t>(time) * 0xBF58476D1CE4E5B9u;
    mixed ^= mixed >> 31;
    mixed *= 0x94D049BB133111EBu;
    return static_cast<unsigned>(mixed >> 33);
}

struct MineWorld {
    std::map<int, Mine> mines;
};

// Chooses the NPC lord who attacks a mine. His level is close to the mine's.
Role& VisitorOf(World& world, const Mine& mine, int64_t time) {
    std::vector<Role*> near;
    for (Role& lord : NpcLords(world)) {
        if (std::abs(lord.level - mine.level) <= 1 && lord.id != mine.holder) near.push_back(&lord);
    }
    return near.empty() ? LordOfLevel(world, mine.level) : *near[Chance(mine, time) % near.size()];
}

int64_t HoursToVisit(const Mine& mine, int64_t time) {
    // Mines without an owner are attacked later if they are on one of the poorer pages.
    const int64_t patience = mine.holder == 0 ? 3 * (5 - mine.page) : 3;
    return patience * Hour + Chance(mine, time + 1) % (3 * Hour);
}

void MakeMines(World& world) {
    const int64_t now = world.Now();
    for (const auto& [city, row] : world.tables.Get("cityconfig", "typeID")) {
        const int low = row.Int("lvLow"), high = row.Int("lvHigh");
        for (int i = 0; i < MinesOfCity; ++i) {
            Mine mine{
                .id = city * 100 + i + 1, .city = city, .page = 1 + i / MinesOfPage, .position = 1 + i % MinesOfPage};
            mine.kind = Kinds[i / MinesOfPage][i % MinesOfPage];
            constexpr int AboveCity = 6;  // levels of the richest mine above its city's level range
            mine.level = low + (high + AboveCity - low) * i / (MinesOfCity - 1);
            const int64_t since = now - Hour - Chance(mine, 0) % (18 * Hour);
            const bool isFree = static_cast<int>(Chance(mine, 1) % 4) >= mine.page;
            if (isFree) {
                mine.since = since;
            } else {
                TakeMine(world, mine, VisitorOf(world, mine, since), since);
            }
            mine.nextVisit = now + HoursToVisit(mine, now);
            world.Of<MineWorld>().mines.emplace(mine.id, mine);
        }
    }
}

// --- Simulated attacks on mines

void Report(World& world, const Mine& mine, int typeId, const Role& attacker, int64_t time,
            std::vector<std::pair<int, int>> lost = {}) {
    Role& holder = LordOf(world, mine.holder);
    if (!IsPlayed(world, holder.id)) return;
    holder.Of<MineRecords>().reports.push_back(
        {world.NewId(), typeId, time, mine.kind, attacker.nickname, std::move(lost)});
}

// Removes the mine's owner. If he is a player, the yield that he hasn't collected is kept.
void Leave(World& world, Mine& mine) {
    if (IsPlayed(world, mine.holder) && mine.yield.hours > 0)
        LordOf(world, mine.holder).Of<MineRecords>().yields.push_back(mine.yield);
    mine.holder = 0;
    mine.garrison = {};
    mine.plan = {};
    mine.yield = {};
}

// Robs a mine: takes the yield of at most `HoursToRob` hours.
std::pair<int, int> Rob(World& world, Mine& mine, int64_t time) {
    const int hours = std::min(HoursToRob, mine.yield.hours);
    mine.yield.hours -= hours;
    mine.unharmedUntil = time + SafeAfterFight;
    return GoodsOf(world, mine.kind, hours);
}

// Simulates an NPC lord's attack on a mine. The lineup with more power wins.
void Visit(World& world, Mine& mine, int64_t time) {
    mine.nextVisit = time + HoursToVisit(mine, time);
    Role& visitor = VisitorOf(world, mine, time);
    const bool wantsAll = mine.holder == 0 || (Chance(mine, time + 2) % 3 == 0 && mine.safeUntil <= time);
    if (!wantsAll && (mine.yield.hours == 0 || mine.unharmedUntil > time)) return;
    if (mine.holder != 0) {
        Role& holder = LordOf(world, mine.holder);
        const Lineup& defence = IsPlayed(world, holder.id) ? mine.garrison : holder.lineup;
        if (PowerOf(world, visitor, visitor.lineup) <= PowerOf(world, holder, defence)) {
            Report(world, mine, Defended, visitor, time);
            return;
        }
        if (!wantsAll) {
            Report(world, mine, Robbed, visitor, time, {Rob(world, mine, time)});
            return;
        }
        Report(world, mine, Lost, visitor, time);
    }
    TakeMine(world, mine, visitor, time);
}

void Gather(Mine& mine, int64_t time) {
    if (mine.holder == 0) return;
    while (mine.yield.time + Hour <= time) {
        mine.yield.time += Hour;
        ++mine.yield.hours;
    }
    if (mine.extra.second == 0 && mine.nextExtra <= time)
        mine.extra = Extras[Chance(mine, mine.nextExtra) % std::size(Extras)];
}

// Skips the simulation of old attacks among NPC lords, which would keep the server busy for seconds after a long
// absence.
void SkipOldVisits(World& world, Mine& mine) {
    constexpr int64_t Followed = 2 * Day;
    const int64_t start = world.Now() - Followed;
    if (mine.nextVisit >= start || IsPlayed(world, mine.holder)) return;
    Leave(world, mine);
    mine.since = start;
    mine.nextVisit = start + HoursToVisit(mine, start);
}

void GoOn(World& world, Mine& mine) {
    const int64_t now = world.Now();
    for (;;) {
        SkipOldVisits(world, mine);
        const int64_t end = mine.holder != 0 ? mine.since + Day : now + Day;
        // An attack is delayed until a running battle has ended.
        if (mine.nextVisit < mine.attackedUntil) mine.nextVisit = mine.attackedUntil;
        const int64_t next = std::min(end, mine.nextVisit);
        Gather(mine, std::min(next, now));
        if (next > now) return;
        if (next == end) {
            Leave(world, mine);
            mine.since = end;
            mine.nextVisit = end + HoursToVisit(mine, end);
        } else {
            Visit(world, mine, next);
        }
    }
}

// --- Request handlers and their helper functions

Mine& MineOf(const Request& request, const char* key) {
    auto& mines = Mines(request.world);
    const auto mine = mines.find(request.Int(key));
    if (mine == mines.end()) Refuse("没有这个矿区");
    return mine->second;
}

Mine& OwnMine(const Request& request, const char* key) {
    Mine& mine = MineOf(request, key);
    if (mine.holder != request.role->id) Refuse("这不是您的矿产");
    return mine;
}

Army DefenceOf(const Request& request, const Mine& mine) {
    Role& holder = LordOf(request.world, mine.holder);
    if (!IsPlayed(request.world, holder.id)) return Army::Of(holder);
    return {&holder, WithoutFormation(request.As(holder), mine.garrison), mine.plan};
}

void WriteOwner(const Request& request, Body& body, const Mine& mine) {
    enum { Free = 0, Other = 1, Own = 2 };
    const bool isOwn = mine.holder == request.role->id;
    body.Short(mine.holder == 0 ? Free : isOwn ? Own : Other);
    if (mine.holder == 0) return;
    if (!isOwn) {
        const Role& holder = LordOf(request.world, mine.holder);
        body.Text(holder.nickname).Short(holder.level);
    }
    std::vector<std::pair<int, int>> extras;
    if (mine.extra.second > 0) extras.push_back(mine.extra);
    WriteItems(body, extras);
}

void WriteDetail(const Request& request, Body& body, const Mine& mine) {
    WriteOwner(request, body, mine);
    if (mine.holder == 0) return;
    const int64_t now = request.world.Now();
    const auto left = [&](int64_t until) { return std::max<int64_t>(0, until - now); };
    body.Int(now - mine.since)
        .Int(left(mine.yield.time + Hour))
        .Int(left(mine.safeUntil))
        .Int(left(mine.unharmedUntil));
    const auto [item, count] = GoodsOf(request.world, mine.kind, std::min(HoursToRob, mine.yield.hours));
    const bool canRob = mine.holder != request.role->id && count > 0;
    body.Short(canRob);
    if (canRob) body.Short(item).Int(count);
}

// The two ways to attack a mine, and a role's current battle for one.
enum FightType { Occupy = 0, RobIt = 1 };
struct MineFight {
    PendingBattle fight;  // `fight.target` is a mine id
    FightType type = Occupy;
};
struct MineAttack {
    Lineup lineup;
    Plan plan;
    bool isKnown = false;
};

MineAttack& AttackOf(const Request& request) {
    auto& attack = request.role->Of<MineAttack>();
    if (!std::exchange(attack.isKnown, true)) attack.lineup = request.role->lineup;
    return attack;
}

FightType TypeOf(const Request& request) {
    return request.Int("type") == RobIt ? RobIt : Occupy;
}

int CostOf(const Request& request, FightType type) {
    return request.world.tables.Parameter(type == RobIt ? CostToRob : CostToOccupy).Int("datanum");
}

void CheckCity(const Request& request, const Mine& mine) {
    const Row& city = request.world.tables.Find("cityconfig", "typeID", mine.city);
    const int level = request.role->level;
    if (level < city.Int("lvLow") || level > city.Int("lvHigh")) Refuse("主公等级不足,无法进入该城市！");
    if (city.Int("neutral") == 0) Refuse("帮派专属城市暂未开启!");
}

bool HoldsEnough(const Request& request) {
    const Row& vip = request.world.tables.Find("VipInfoConfig", "VipID", request.role->vipLevel);
    const auto isHeld = [&](const auto& mine) { return mine.second.holder == request.role->id; };
    return std::ranges::count_if(Mines(request.world), isHeld) >= vip.Int("formineTimes");
}

bool IsProtected(const Request& request, const Mine& mine, FightType type) {
    return (type == RobIt ? mine.unharmedUntil : mine.safeUntil) > request.world.Now();
}

void OccupyFreeMine(const Request& request, Mine& mine) {
    PayStamina(request, CostOf(request, Occupy));
    TakeMine(request.world, mine, *request.role, request.world.Now());
    CountTask(request, TaskKind::OccupyMine);
}

}  // namespace

std::map<int, Mine>& Mines(World& world) {
    auto& mines = world.Of<MineWorld>().mines;
    if (mines.empty()) MakeMines(world);
    for (auto& [id, mine] : mines) GoOn(world, mine);
    return mines;
}

void TakeMine(World& world, Mine& mine, Role& lord, int64_t time) {
    Leave(world, mine);
    mine.holder = lord.id;
    mine.since = time;
    mine.yield = {.id = world.NewId(), .kind = mine.kind, .time = time};
    mine.nextExtra = time + HoursToExtra * Hour;
    mine.safeUntil = mine.unharmedUntil = time + SafeAfterFight;
    mine.nextVisit = time + HoursToVisit(mine, time);
}

std::pair<int, int> GoodsOf(const World& world, int kind, int hours) {
    const Row& row = world.tables.Find("minefieldConfig", "typeID", kind);
    return {row.Int("itemType"), hours * row.Int("GDP")};
}

std::vector<Change> FetchYield(const Request& request, int id) {
    Role& role = *request.role;
    for (auto& [number, mine] : Mines(request.world)) {
        if (mine.holder != role.id || mine.yield.id != id || mine.yield.hours == 0) continue;
        const int hours = std::exchange(mine.yield.hours, 0);
        mine.yield.id = request.world.NewId();
        return role.Gain({GoodsOf(request.world, mine.kind, hours)});
    }
    auto& left = role.Of<MineRecords>().yields;
    const auto yield = std::ranges::find(left, id, &Yield::id);
    if (yield == left.end()) Refuse("附件已经领取");
    const auto goods = GoodsOf(request.world, yield->kind, yield->hours);
    left.erase(yield);
    return role.Gain({goods});
}

void AddOldMine(World& world, Role& role) {
    constexpr int HoursHeld = 5;
    const int64_t now = world.Now();
    for (auto& [id, mine] : Mines(world)) {
        const Row& city = world.tables.Find("cityconfig", "typeID", mine.city);
        const bool isHis = city.Int("lvLow") <= role.level && role.level <= city.Int("lvHigh") && mine.page == 2;
        if (!isHis || mine.position != 2) continue;
        TakeMine(world, mine, role, now - HoursHeld * Hour - 20 * Minute);
        Gather(mine, now);
        const int64_t raid = now - 2 * Hour;
        Report(world, mine, Defended, VisitorOf(world, mine, raid - Hour), raid - Hour);
        Report(world, mine, Robbed, VisitorOf(world, mine, raid), raid, {Rob(world, mine, raid)});
        mine.nextVisit = now + 2 * Hour;
        return;
    }
}

static const RankedBy mostRobbed(Ranking::Robberies,
                                 [](const Request&, Role& lord) { return lord.Of<MineRecords>().robberies; });
static const DailyTask occupations(TaskKind::OccupyMine), robberies(TaskKind::RobMine);
static const Guide minesOpen(21);

void WriteMineCities(const Request& request, Body& body) {
    body.List(request.world.tables.Get("cityconfig", "typeID"),
              [&](const auto& city) { body.Short(city.first).Short(city.first).Short(std::size(Kinds)); });
}

static const Reply cities(1185, [](Request& request, Body& body) { WriteMineCities(request, body); });

static const Reply page(1186, [](Request& request, Body& body) {
    const int city = request.Int("cityId"), page = request.Int("page");
    body.Short(city).Short(page);
    std::vector<const Mine*> there;
    for (const auto& [id, mine] : Mines(request.world)) {
        if (mine.city == city && mine.page == page) there.push_back(&mine);
    }
    body.List(there, [&](const Mine* mine) {
        body.Int(mine->id).Short(mine->kind).Short(mine->position);
        WriteOwner(request, body, *mine);
    });
});

static const Reply detail(1187,
                          [](Request& request, Body& body) { WriteDetail(request, body, MineOf(request, "id")); });

static const Reply extraReward(1188, [](Request& request, Body& body) {
    Mine& mine = OwnMine(request, "id");
    if (mine.extra.second == 0) Refuse("获取额外奖励失败");
    WriteChanges(body, request.role->Gain({std::exchange(mine.extra, {0, 0})}));
    mine.nextExtra = request.world.Now() + HoursToExtra * Hour;
});

// Saves the defence lineup of a mine, and removes its heroes from the player's other mines.
static const Reply saveGarrison(1189, [](Request& request, Body& body) {
    Mine& saved = OwnMine(request, "mId");
    const Lineup lineup = ReadLineup(request);
    for (auto& [id, mine] : Mines(request.world)) {
        if (mine.holder != request.role->id) continue;
        std::erase_if(mine.garrison.heroes, [&](int hero) { return std::ranges::count(lineup.heroes, hero) > 0; });
    }
    saved.garrison = lineup;
    body.Short(0);
});

static const Reply prepareFight(1190, [](Request& request, Body& body) {
    enum { Taken = 0, NeedsFight = 1, Failed = 2, HasEnough = 3 };
    Mine& mine = MineOf(request, "mId");
    const FightType type = TypeOf(request);
    CheckCity(request, mine);
    const bool isFree = mine.holder == 0;
    if (mine.holder == request.role->id || (isFree && type == RobIt) || IsProtected(request, mine, type)) {
        body.Short(Failed);
        WriteDetail(request, body, mine);
    } else if (type == Occupy && HoldsEnough(request)) {
        body.Short(HasEnough);
    } else if (isFree) {
        OccupyFreeMine(request, mine);
        body.Short(Taken);
        WriteStamina(request, body);
        WriteDetail(request, body, mine);
    } else {
        body.Short(NeedsFight);
        WriteArmy(request, body, DefenceOf(request, mine));
    }
});

static const Reply beginFight(1191, [](Request& request, Body& body) {
    enum { Begun = 0, Tired = 1, Protected = 2, Busy = 3, WasFree = 4, NothingToRob = 5 };
    Mine& mine = MineOf(request, "mId");
    const FightType type = TypeOf(request);
    CheckCity(request, mine);
    MineAttack& attack = AttackOf(request);
    attack.lineup = ReadAttackers(request);
    const int64_t now = request.world.Now();
    const bool isFree = mine.holder == 0, isOwn = mine.holder == request.role->id;
    if (type == Occupy && !isOwn && HoldsEnough(request)) Refuse("您占领的矿产已达上限");
    auto& [fight, lastType] = request.role->Of<MineFight>();
    const bool isUnderAttack = mine.attackedUntil > now, isAttacker = mine.attacker == request.role->id;
    const bool hasBegun = lastType == type && fight.IsBegunAgain(request.world, mine.id);
    const int cost = hasBegun ? 0 : CostOf(request, type);

    int status = Begun;
    if (CountStamina(request) < cost) {
        status = Tired;
    } else if (isFree) {
        status = type == Occupy ? WasFree : NothingToRob;
    } else if (isOwn || IsProtected(request, mine, type)) {
        status = Protected;
    } else if (!hasBegun && (mine.nextVisit < now + LengthOfVisit || (isUnderAttack && !isAttacker))) {
        status = Busy;
    }
    if (status == WasFree) OccupyFreeMine(request, mine);
    if (status == Begun) {
        PayStamina(request, cost);
        mine.attacker = request.role->id;
        mine.attackedUntil =
            now + request.world.tables.Find("battleGlobalConfig", "battleType", FightsOfLords).Int("battleTime") +
            Minute;
        fight.Begin(request.world, mine.id, !hasBegun);
        lastType = type;
    }
    body.Short(status);
    WriteStamina(request, body);
    if (status == Begun) {
        WriteFight(request, body, {request.role, attack.lineup, attack.plan}, DefenceOf(request, mine));
    } else {
        WriteDetail(request, body, mine);
    }
});

static const Reply endFight(1192, [](Request& request, Body& body) {
    auto& [fight, type] = request.role->Of<MineFight>();
    if (fight.target == 0) return fight.ResendReply(body);
    Mine& mine = MineOf(request, "mId");
    if (mine.id != fight.target) Refuse("没有进行中的战斗");
    const int64_t now = request.world.Now();
    const bool isWon = request.Int("battleResult") == Win;
    body.Short(isWon ? Win : Lose);
    if (isWon) body.Short(type);
    const bool isHeld = mine.holder != 0 && mine.holder != request.role->id;
    if (!isWon) {
        if (isHeld) Report(request.world, mine, Defended, *request.role, now);
    } else if (type == Occupy) {
        if (isHeld) Report(request.world, mine, Lost, *request.role, now);
        if (mine.holder != request.role->id) TakeMine(request.world, mine, *request.role, now);
        CountTask(request, TaskKind::OccupyMine);
    } else {
        std::vector<std::pair<int, int>> goods;
        if (isHeld && mine.yield.hours > 0) goods.push_back(Rob(request.world, mine, now));
        if (isHeld) Report(request.world, mine, Robbed, *request.role, now, goods);
        WriteChanges(body, request.role->Gain(goods));
        ++request.role->Of<MineRecords>().robberies;
        CountTask(request, TaskKind::RobMine);
    }
    if (mine.attacker == request.role->id) mine.attackedUntil = 0;
    fight.End(body);
});

static const Reply ownMines(1193, [](Request& request, Body& body) {
    std::vector<const Mine*> own;
    for (const auto& [id, mine] : Mines(request.world)) {
        if (mine.holder == request.role->id) own.push_back(&mine);
    }
    body.List(own, [&](const Mine* mine) { body.Short(mine->city).Short(mine->page); });
});

static const Reply garrison(1194, [](Request& request, Body& body) {
    const Mine& wanted = OwnMine(request, "mId");
    std::vector<std::pair<int, int>> posted;
    for (const auto& [id, mine] : Mines(request.world)) {
        if (mine.holder != request.role->id) continue;
        for (const int hero : mine.garrison.heroes) posted.emplace_back(hero, id);
    }
    body.List(posted, [&](const auto& post) { body.Int(post.first).Int(post.second); });
    WriteLineup(body, WithoutFormation(request, wanted.garrison));
});

static const Reply attackers(1195, [](Request& request, Body& body) {
    WriteLineup(body, WithoutFormation(request, AttackOf(request).lineup));
});

static const Reply attackPlan(1224, [](Request& request, Body& body) { WritePlan(body, AttackOf(request).plan); });

static const Reply saveAttackPlan(1225, [](Request& request, Body& body) {
    AttackOf(request).plan = ReadPlan(request);
    body.Int(0);
});

static const Reply defencePlan(1226,
                               [](Request& request, Body& body) { WritePlan(body, OwnMine(request, "mineId").plan); });

static const Reply saveDefencePlan(1227, [](Request& request, Body& body) {
    OwnMine(request, "mineId").plan = ReadPlan(request);
    body.Int(0);
});

}  // namespace local_server
