// The mines: their owners, yields and battles. Time that has passed between requests is simulated on access.
#include "replies/Mines.h"

#include <algorithm>

#include "Lords.h"
#include "PendingBattle.h"
#include "Records.h"
#include "replies/Guides.h"
#include "replies/Mails.h"
#include "replies/Ranks.h"
#include "replies/Stamina.h"
#include "replies/Tasks.h"

namespace local_server {

namespace {

constexpr int64_t Minute = 60, Hour = 60 * Minute, Day = 24 * Hour;
constexpr int64_t ProtectionSeconds = 30 * Minute;
constexpr int64_t NpcAttackSeconds = 2 * Minute;  // duration of an NPC lord's attack
constexpr int MaxRobbedHours = 3, HoursPerExtraReward = 4;
constexpr int OccupyCostParameter = 19, RobCostParameter = 20;  // ids of the game parameters with the prices of attacks
constexpr int LordFightBattleType = 5;
constexpr size_t MaxReports = 20;
enum { Lost = 1, Defended = 2, Robbed = 3 };  // types of mails about attacks

// Mine types by position: the poorest ones on the first page, the richest on the last.
constexpr int MineKinds[][8] = {
    {1, 4, 7, 1, 4, 1, 7, 4}, {5, 2, 4, 8, 2, 1, 5, 2}, {2, 6, 5, 3, 8, 2, 5, 3}, {3, 6, 3, 8, 6, 3, 9, 6}};
// Four pages of 8 positions make 32 mines per city. The mine ids leave room for fewer than 100.
constexpr int MinesPerPage = 8, MinesPerCity = MinesPerPage * std::size(MineKinds);

// Item type and count; each of the five is about equally likely.
constexpr std::pair<int, int> ExtraRewards[] = {{332, 3}, {Diamond, 10}, {311, 5}, {331, 10}, {Gold, 5000}};

// A repeatable pseudo-random number for a mine and a time.
unsigned SeededRandom(const Mine& mine, int64_t time) {
    // The same mine and time give the same number. Callers that need several independent numbers
    // for one moment add 1 or 2 to the time. The last shift leaves 31 bits, so the result also
    // fits a positive `int`.
    auto hash =
        static_cast<uint64_t>(mine.id) * 0x9E3779B97F4A7C15u + static_cast<uint64_t>(time) * 0xBF58476D1CE4E5B9u;
    hash ^= hash >> 31;
    hash *= 0x94D049BB133111EBu;
    return static_cast<unsigned>(hash >> 33);
}

struct MineWorld {
    std::map<int, Mine> mines;
};

// Chooses the NPC lord who attacks a mine. His level is close to the mine's.
Role& PickNpcAttacker(World& world, const Mine& mine, int64_t time) {
    // Candidates are at most one level away from the mine and don't own it. If there are none, a
    // lord of the mine's level is taken.
    std::vector<Role*> candidates;
    for (Role& lord : NpcLords(world)) {
        if (std::abs(lord.level - mine.level) <= 1 && lord.id != mine.ownerId) candidates.push_back(&lord);
    }
    return candidates.empty() ? GetNpcLordOfLevel(world, mine.level)
                              : *candidates[SeededRandom(mine, time) % candidates.size()];
}

int64_t SecondsUntilNpcAttack(const Mine& mine, int64_t time) {
    // Mines without an owner are attacked later if they are on one of the poorer pages.
    const int64_t minHours = mine.ownerId == 0 ? 3 * (5 - mine.page) : 3;
    // Adds up to three hours to the minimum. An owned mine is attacked after 3 to 6 hours, a free
    // one on page 1 after 12 to 15 and on page 4 after 3 to 6.
    return minHours * Hour + SeededRandom(mine, time + 1) % (3 * Hour);
}

// Fills every city with mines that look as if they had been in use for hours.
void CreateMines(World& world) {
    const int64_t now = world.Now();
    for (const auto& [city, row] : world.tables.Get("cityconfig", "typeID")) {
        const int minLevel = row.Int("lvLow"), maxLevel = row.Int("lvHigh");
        for (int i = 0; i < MinesPerCity; ++i) {
            // In city 3, `i` = 9 gives id 310, page 2 and position 2.
            Mine mine{
                .id = city * 100 + i + 1, .city = city, .page = 1 + i / MinesPerPage, .position = 1 + i % MinesPerPage};
            mine.kind = MineKinds[i / MinesPerPage][i % MinesPerPage];
            constexpr int RichestMineLevelBonus = 6;  // levels of the richest mine above its city's level range
            // Levels rise evenly with the index. For a city of levels 10 to 19 the first mine has
            // level 10 and the last 25; `i` = 15 gives 10 + 15 * 15 / 31 = 17. Multiplying before
            // dividing keeps the integer division from losing the steps.
            mine.level = minLevel + (maxLevel + RichestMineLevelBonus - minLevel) * i / (MinesPerCity - 1);
            // Between 1 and 19 hours ago, so no ownership has reached its end after a day yet.
            const int64_t ownedSince = now - Hour - SeededRandom(mine, 0) % (18 * Hour);
            // The random number is 0 to 3, so about three quarters of the mines on page 1 are
            // free, half on page 2, a quarter on page 3 and none on page 4.
            const bool isFree = static_cast<int>(SeededRandom(mine, 1) % 4) >= mine.page;
            if (isFree) {
                mine.ownedSince = ownedSince;
            } else {
                SetMineOwner(world, mine, PickNpcAttacker(world, mine, ownedSince), ownedSince);
            }
            // Replaces the time that `SetMineOwner` derived from `ownedSince`, which may already
            // have passed.
            mine.nextNpcAttackTime = now + SecondsUntilNpcAttack(mine, now);
            world.Of<MineWorld>().mines.emplace(mine.id, mine);
        }
    }
}

// --- Simulated attacks on mines

void AddMineReport(World& world, const Mine& mine, int typeId, const Role& attacker, int64_t time,
                   std::vector<std::pair<int, int>> lost = {}) {
    // The report goes to the current owner, so it must be added before the mine changes hands.
    // There must be an owner; NPC lords get no report.
    Role& owner = GetOrCreateLord(world, mine.ownerId);
    if (!IsPlayer(world, owner.id)) return;
    std::vector<MineReport>& reports = owner.Of<MineRecords>().reports;
    // The newest report comes first, so the one dropped beyond the limit is the oldest.
    reports.insert(reports.begin(), {world.NewId(), typeId, time, mine.kind, attacker.nickname, std::move(lost)});
    if (reports.size() > MaxReports) reports.pop_back();
}

Army GetDefendingArmy(World& world, const Mine& mine) {
    Role& owner = GetOrCreateLord(world, mine.ownerId);
    if (!IsPlayer(world, owner.id)) return Army::OfNpcLord(owner);
    // `RemoveFormationHeroes` expects a request, so one is built with the mine's owner as its
    // role, who needn't be the player who sent the current request.
    const Request request{.world = world, .parameters = {}, .address = {}, .role = &owner};
    return {&owner, RemoveFormationHeroes(request, mine.defenceLineup), mine.plan};
}

// Removes the mine's owner. If he is a player, the yield that he hasn't collected is kept.
void RemoveOwner(World& world, Mine& mine) {
    // Must happen before the owner and the yield are cleared below. A yield without a full hour is
    // dropped.
    if (IsPlayer(world, mine.ownerId) && mine.yield.hours > 0)
        GetOrCreateLord(world, mine.ownerId).Of<MineRecords>().yields.push_back(mine.yield);
    mine.ownerId = 0;
    mine.defenceLineup = {};
    mine.plan = {};
    mine.yield = {};
}

// Robs a mine: takes the yield of at most `MaxRobbedHours` hours. The rest gets a new mail, so that the owner can't
// claim it with an outdated mail, which shows more.
std::pair<int, int> RobYield(World& world, Mine& mine, int64_t time) {
    // Of 5 hours 3 are taken and 2 stay; of 2 hours both are taken. The start of the current hour
    // isn't touched, so the next hour is completed as planned.
    const int hours = std::min(MaxRobbedHours, mine.yield.hours);
    mine.yield.hours -= hours;
    mine.yield.id = world.NewId();
    mine.theftProtectionEnd = time + ProtectionSeconds;
    return YieldItems(world, mine.kind, hours);
}

// Simulates an NPC lord's attack on a mine. The lineup with more power wins.
void SimulateNpcAttack(World& world, Mine& mine, int64_t time) {
    // Scheduled before anything else, because several paths return early. Without a later time,
    // the loop in `SimulateMine` would meet the same attack again and never end.
    mine.nextNpcAttackTime = time + SecondsUntilNpcAttack(mine, time);
    Role& npcAttacker = PickNpcAttacker(world, mine, time);
    // A free mine is always conquered. An owned one is the target of a conquest in about one of
    // three attacks, if its protection has ended; the others are robberies.
    const bool wantsConquest =
        mine.ownerId == 0 || (SeededRandom(mine, time + 2) % 3 == 0 && mine.conquestProtectionEnd <= time);
    // A robbery needs a yield and no protection, otherwise the attack is dropped without a report.
    if (!wantsConquest && (mine.yield.hours == 0 || mine.theftProtectionEnd > time)) return;
    if (mine.ownerId != 0) {
        const Army defence = GetDefendingArmy(world, mine);
        // With equal power the defender wins.
        if (LineupPower(world, npcAttacker, npcAttacker.lineup) <= LineupPower(world, *defence.lord, defence.lineup)) {
            AddMineReport(world, mine, Defended, npcAttacker, time);
            return;
        }
        if (!wantsConquest) {
            AddMineReport(world, mine, Robbed, npcAttacker, time, {RobYield(world, mine, time)});
            return;
        }
        // Must come before `SetMineOwner`, or the report would be addressed to the attacker.
        AddMineReport(world, mine, Lost, npcAttacker, time);
    }
    SetMineOwner(world, mine, npcAttacker, time);
}

// Counts the full hours up to `time`. `yield.time` is the start of the current hour: from 10:00 to
// 12:30 two hours are added and it moves to 12:00, so the 30 minutes count later.
void UpdateYield(Mine& mine, int64_t time) {
    if (mine.ownerId == 0) return;
    while (mine.yield.time + Hour <= time) {
        mine.yield.time += Hour;
        ++mine.yield.hours;
    }
    // A count of 0 means that no reward is waiting, so at most one waits at a time. The choice
    // depends on the scheduled time, not on when a request happens to update the mine.
    if (mine.extraReward.second == 0 && mine.nextExtraRewardTime <= time)
        mine.extraReward = ExtraRewards[SeededRandom(mine, mine.nextExtraRewardTime) % std::size(ExtraRewards)];
}

// Skips the simulation of old attacks among NPC lords, which would keep the server busy for seconds after a long
// absence.
void SkipOldNpcAttacks(World& world, Mine& mine) {
    constexpr int64_t MaxSimulatedSeconds = 2 * Day;
    const int64_t simulationStart = world.Now() - MaxSimulatedSeconds;
    // A player's mine is simulated in full, since he is owed its yields and reports. It can become
    // free or fall to an NPC lord during the simulation, which is why each pass of the loop in
    // `SimulateMine` calls this again.
    if (mine.nextNpcAttackTime >= simulationStart || IsPlayer(world, mine.ownerId)) return;
    RemoveOwner(world, mine);
    mine.ownedSince = simulationStart;
    mine.nextNpcAttackTime = simulationStart + SecondsUntilNpcAttack(mine, simulationStart);
}

// Plays the events of a mine in order of time until the next one lies in the future. An event is
// either the end of an ownership after one day or an NPC attack. Each event moves the next attack
// at least 3 hours ahead, so the loop ends.
void SimulateMine(World& world, Mine& mine) {
    const int64_t now = world.Now();
    for (;;) {
        SkipOldNpcAttacks(world, mine);
        // A free mine has no ownership to end, so it gets a time in the future that is never due.
        const int64_t ownershipEnd = mine.ownerId != 0 ? mine.ownedSince + Day : now + Day;
        // An attack is delayed until a running battle has ended.
        if (mine.nextNpcAttackTime < mine.attackEndTime) mine.nextNpcAttackTime = mine.attackEndTime;
        const int64_t nextEventTime = std::min(ownershipEnd, mine.nextNpcAttackTime);
        // The yield is brought up to the event first, so that a robbery or the end of the
        // ownership sees the hours completed by then.
        UpdateYield(mine, std::min(nextEventTime, now));
        if (nextEventTime > now) return;
        // If both fall on the same second, the ownership ends and the attack is dropped.
        if (nextEventTime == ownershipEnd) {
            RemoveOwner(world, mine);
            mine.ownedSince = ownershipEnd;
            // A new time is needed, since a free mine has a different delay from an owned one.
            mine.nextNpcAttackTime = ownershipEnd + SecondsUntilNpcAttack(mine, ownershipEnd);
        } else {
            SimulateNpcAttack(world, mine, nextEventTime);
        }
    }
}

// --- Request handlers and their helper functions

Mine& FindRequestedMine(const Request& request, const char* key) {
    // Updates all mines first, so the caller sees the present owner. The reference stays valid
    // during later `GetMines` calls, because a `std::map` doesn't move its elements.
    auto& mines = GetMines(request.world);
    const auto mine = mines.find(request.Int(key));
    if (mine == mines.end()) Refuse("没有这个矿区");
    return mine->second;
}

Mine& FindOwnMine(const Request& request, const char* key) {
    Mine& mine = FindRequestedMine(request, key);
    // The client may still show a mine that the update has just taken from the player.
    if (mine.ownerId != request.role->id) Refuse("此矿已不归主公所有");
    return mine;
}

void WriteMineOwner(const Request& request, Body& body, const Mine& mine) {
    enum { Free = 0, Other = 1, Own = 2 };
    const bool isOwn = mine.ownerId == request.role->id;
    // For a free mine this number is all that is written. The name and level follow only for
    // another lord's mine, so the client needs the number to read the rest.
    body.Short(mine.ownerId == 0 ? Free : isOwn ? Own : Other);
    if (mine.ownerId == 0) return;
    if (!isOwn) {
        const Role& owner = GetOrCreateLord(request.world, mine.ownerId);
        body.Text(owner.nickname).Short(owner.level);
    }
    std::vector<std::pair<int, int>> extraRewards;
    if (mine.extraReward.second > 0) extraRewards.push_back(mine.extraReward);
    WriteItems(body, extraRewards);
}

void WriteMineDetail(const Request& request, Body& body, const Mine& mine) {
    WriteMineOwner(request, body, mine);
    if (mine.ownerId == 0) return;
    const int64_t now = request.world.Now();
    // Times that have passed are sent as 0.
    const auto secondsUntil = [&](int64_t until) { return std::max<int64_t>(0, until - now); };
    body.Int(now - mine.ownedSince)
        .Int(secondsUntil(mine.yield.time + Hour))
        .Int(secondsUntil(mine.conquestProtectionEnd))
        .Int(secondsUntil(mine.theftProtectionEnd));
    // Shows what a robbery would take now, at most 3 hours, not the whole yield.
    const auto [item, count] = YieldItems(request.world, mine.kind, std::min(MaxRobbedHours, mine.yield.hours));
    const bool canRob = mine.ownerId != request.role->id && count > 0;
    body.Short(canRob);
    if (canRob) body.Short(item).Int(count);
}

// The two ways to attack a mine, and a role's current battle for one.
enum FightType { OccupyFight = 0, RobFight = 1 };
// Kept in the role from `startMineFight` to `endMineFight`. The saved `ownedSince` shows at the
// end whether the mine has changed hands meanwhile.
struct MineFight {
    PendingBattle fight;  // `fight.target` is a mine id
    FightType type = OccupyFight;
    int64_t ownedSince = 0;  // the mine's `ownedSince` at the start of the battle
};
struct MineAttack {
    Lineup lineup;
    CastPlan plan;
    bool hasInitialLineup = false;
};

MineAttack& GetMineAttack(const Request& request) {
    auto& attack = request.role->Of<MineAttack>();
    // The role's main lineup is copied on first access only; later changes to it don't reach the
    // attack lineup.
    if (!std::exchange(attack.hasInitialLineup, true)) attack.lineup = request.role->lineup;
    return attack;
}

FightType RequestedFightType(const Request& request) {
    // Any value other than 1 counts as an attempt to occupy.
    return request.Int("type") == RobFight ? RobFight : OccupyFight;
}

int FightStaminaCost(const Request& request, FightType type) {
    return request.world.tables.FindGameParameter(type == RobFight ? RobCostParameter : OccupyCostParameter)
        .Int("datanum");
}

// Both ends of the city's level range are allowed.
void CheckCityAccess(const Request& request, const Mine& mine) {
    const Row& city = request.world.tables.Find("cityconfig", "typeID", mine.city);
    const int level = request.role->level;
    if (level < city.Int("lvLow")) Refuse("主公等级不足,无法进入该城市！");
    if (level > city.Int("lvHigh")) Refuse("主公等级过高,无法攻打该城市的矿产！");
    if (city.Int("neutral") == 0) Refuse("帮派专属城市暂未开启!");
}

// The limit depends on the VIP level. Reaching it is enough, so with a limit of 2 a player with
// two mines can't take a third.
bool OwnsMaxMines(const Request& request) {
    const Row& vip = request.world.tables.Find("VipInfoConfig", "VipID", request.role->vipLevel);
    const auto isOwnMine = [&](const auto& mine) { return mine.second.ownerId == request.role->id; };
    return std::ranges::count_if(GetMines(request.world), isOwnMine) >= vip.Int("formineTimes");
}

bool IsProtected(const Request& request, const Mine& mine, FightType type) {
    // A robbery protects only from further robberies, while a change of owner starts both
    // protections.
    return (type == RobFight ? mine.theftProtectionEnd : mine.conquestProtectionEnd) > request.world.Now();
}

// True for the robbery of a free mine, or of one whose owner has just collected the yield.
bool HasNothingToRob(const Mine& mine, FightType type) {
    return type == RobFight && (mine.ownerId == 0 || mine.yield.hours == 0);
}

// A free mine costs the same stamina as an attack to occupy one, but needs no battle.
void OccupyFreeMine(const Request& request, Mine& mine) {
    PayStamina(request, FightStaminaCost(request, OccupyFight));
    SetMineOwner(request.world, mine, *request.role, request.world.Now());
    AddTaskProgress(request, TaskKind::OccupyMine);
}

}  // namespace

// The way to reach the mines from a request: creates them on first use, then simulates the time
// since the last call. Functions called by the simulation must work on the mine they are given;
// calling this again from there would start the simulation anew inside itself.
std::map<int, Mine>& GetMines(World& world) {
    auto& mines = world.Of<MineWorld>().mines;
    if (mines.empty()) CreateMines(world);
    for (auto& [id, mine] : mines) SimulateMine(world, mine);
    return mines;
}

// Also used with times in the past, so everything is derived from `time` and not from the clock.
void SetMineOwner(World& world, Mine& mine, Role& lord, int64_t time) {
    // First, so that a former player's yield is saved before the new one replaces it.
    RemoveOwner(world, mine);
    mine.ownerId = lord.id;
    mine.ownedSince = time;
    mine.yield = {.id = world.NewId(), .kind = mine.kind, .time = time};
    mine.nextExtraRewardTime = time + HoursPerExtraReward * Hour;
    mine.conquestProtectionEnd = mine.theftProtectionEnd = time + ProtectionSeconds;
    mine.nextNpcAttackTime = time + SecondsUntilNpcAttack(mine, time);
}

std::pair<int, int> YieldItems(const World& world, int kind, int hours) {
    const Row& row = world.tables.Find("minefieldConfig", "typeID", kind);
    // With a `GDP` of 200, 3 hours bring 600 of the item.
    return {row.Int("itemType"), hours * row.Int("GDP")};
}

std::vector<ItemChange> CollectYield(const Request& request, int id) {
    Role& role = *request.role;
    for (auto& [number, mine] : GetMines(request.world)) {
        // The id must match as well as the owner: a robbery and a claim both renew it, so an
        // outdated mail is refused below.
        if (mine.ownerId != role.id || mine.yield.id != id || mine.yield.hours == 0) continue;
        // Only full hours are taken. `yield.time` stays, so the hour in progress isn't lost.
        const int hours = std::exchange(mine.yield.hours, 0);
        mine.yield.id = request.world.NewId();
        return role.GainItems({YieldItems(request.world, mine.kind, hours)});
    }
    // Yields of mines that the player no longer owns.
    auto& uncollectedYields = role.Of<MineRecords>().yields;
    const auto yield = std::ranges::find(uncollectedYields, id, &Yield::id);
    if (yield == uncollectedYields.end()) Refuse("产出有变：已被洗劫或收取");
    // Computed before `erase`, which invalidates the iterator.
    const auto yieldItems = YieldItems(request.world, yield->kind, yield->hours);
    uncollectedYields.erase(yield);
    return role.GainItems({yieldItems});
}

// Gives the role the second mine on page 2 of the first city that suits his level, with a past to
// look at. 5 hours and 20 minutes of ownership make 5 hours of yield, of which the robbery takes 3
// and leaves 2. Does nothing if no city fits.
void AddTestMine(World& world, Role& role) {
    constexpr int HoursOwned = 5;
    const int64_t now = world.Now();
    for (auto& [id, mine] : GetMines(world)) {
        const Row& city = world.tables.Find("cityconfig", "typeID", mine.city);
        const bool isInLevelRange =
            city.Int("lvLow") <= role.level && role.level <= city.Int("lvHigh") && mine.page == 2;
        if (!isInLevelRange || mine.position != 2) continue;
        SetMineOwner(world, mine, role, now - HoursOwned * Hour - 20 * Minute);
        UpdateYield(mine, now);
        const int64_t raidTime = now - 2 * Hour;
        AddMineReport(world, mine, Defended, PickNpcAttacker(world, mine, raidTime - Hour), raidTime - Hour);
        AddMineReport(world, mine, Robbed, PickNpcAttacker(world, mine, raidTime), raidTime,
                      {RobYield(world, mine, raidTime)});
        // `SetMineOwner` counted from a time in the past, so the next attack is set again, two
        // hours from now.
        mine.nextNpcAttackTime = now + 2 * Hour;
        return;
    }
}

static const RankListScore robberyRanking(Ranking::Robberies, [](const Request&, Role& lord) {
    return lord.Of<MineRecords>().robberyCount;
});
static const DailyTask occupyMineTask(TaskKind::OccupyMine), robMineTask(TaskKind::RobMine);
static const Guide minesGuide(21);
// Sends no mail itself. Updating the mines creates the reports and yields that the mail requests
// show.
static const DueMailSender mineMails([](const Request& request) { GetMines(request.world); });

// For each city writes its id twice and the number of its pages, 4.
void WriteMineCities(const Request& request, Body& body) {
    body.List(request.world.tables.Get("cityconfig", "typeID"),
              [&](const auto& city) { body.Short(city.first).Short(city.first).Short(std::size(MineKinds)); });
}

static const Reply mineCities(1185, [](Request& request, Body& body) { WriteMineCities(request, body); });

static const Reply minePage(1186, [](Request& request, Body& body) {
    const int city = request.Int("cityId"), page = request.Int("page");
    body.Short(city).Short(page);
    std::vector<const Mine*> minesOnPage;
    for (const auto& [id, mine] : GetMines(request.world)) {
        if (mine.city == city && mine.page == page) minesOnPage.push_back(&mine);
    }
    body.List(minesOnPage, [&](const Mine* mine) {
        body.Int(mine->id).Short(mine->kind).Short(mine->position);
        WriteMineOwner(request, body, *mine);
    });
});

static const Reply mineDetail(1187, [](Request& request, Body& body) {
    WriteMineDetail(request, body, FindRequestedMine(request, "id"));
});

static const Reply claimExtraReward(1188, [](Request& request, Body& body) {
    Mine& mine = FindOwnMine(request, "id");
    if (mine.extraReward.second == 0) Refuse("获取额外奖励失败");
    // Clears the reward while giving it, so a second claim is refused. The next one comes 4 hours
    // after the claim, not after the reward appeared.
    WriteItemChanges(body, request.role->GainItems({std::exchange(mine.extraReward, {0, 0})}));
    mine.nextExtraRewardTime = request.world.Now() + HoursPerExtraReward * Hour;
});

// Saves the defence lineup of a mine, and removes its heroes from the player's other mines.
static const Reply saveDefenceLineup(1189, [](Request& request, Body& body) {
    Mine& savedMine = FindOwnMine(request, "mId");
    const Lineup lineup = ReadLineup(request);
    for (auto& [id, mine] : GetMines(request.world)) {
        if (mine.ownerId != request.role->id) continue;
        // Includes the saved mine itself, whose lineup is set again after the loop. A hero thus
        // guards one mine at a time.
        std::erase_if(mine.defenceLineup.heroes, [&](int hero) { return std::ranges::count(lineup.heroes, hero) > 0; });
    }
    savedMine.defenceLineup = KeepFormationHeroes(request, savedMine.defenceLineup, lineup);
    body.Short(0);
});

static const Reply prepareMineFight(1190, [](Request& request, Body& body) {
    enum { Occupied = 0, NeedsFight = 1, Failed = 2, LimitReached = 3 };
    Mine& mine = FindRequestedMine(request, "mId");
    const FightType type = RequestedFightType(request);
    CheckCityAccess(request, mine);
    const bool isFree = mine.ownerId == 0;
    // Checked first, so that a mine which changed since the client loaded it is answered with its
    // present state.
    if (mine.ownerId == request.role->id || HasNothingToRob(mine, type) || IsProtected(request, mine, type)) {
        body.Short(Failed);
        WriteMineDetail(request, body, mine);
    } else if (type == OccupyFight && OwnsMaxMines(request)) {
        body.Short(LimitReached);
    } else if (isFree) {
        // No battle follows, so the reply already holds the new stamina and the mine with its new
        // owner.
        OccupyFreeMine(request, mine);
        body.Short(Occupied);
        WriteStamina(request, body);
        WriteMineDetail(request, body, mine);
    } else {
        body.Short(NeedsFight);
        WriteArmySummary(request, body, GetDefendingArmy(request.world, mine));
    }
});

// Repeats the checks of `prepareMineFight`, since time passes between the two requests. The first
// status that applies is sent, with the battle or else the present state of the mine.
static const Reply startMineFight(1191, [](Request& request, Body& body) {
    enum { Begun = 0, NotEnoughStamina = 1, Protected = 2, AttackedByOther = 3, WasFree = 4, NothingToRob = 5 };
    Mine& mine = FindRequestedMine(request, "mId");
    const FightType type = RequestedFightType(request);
    CheckCityAccess(request, mine);
    MineAttack& attack = GetMineAttack(request);
    // Saved even if the battle can't start, so `attackLineup` returns it next time.
    attack.lineup = ReadAttackLineup(request);
    const int64_t now = request.world.Now();
    const bool isFree = mine.ownerId == 0, isOwn = mine.ownerId == request.role->id;
    if (type == OccupyFight && !isOwn && OwnsMaxMines(request)) Refuse("您占领的矿产已达上限");
    auto& [fight, lastFightType, ownedSince] = request.role->Of<MineFight>();
    const bool isUnderAttack = mine.attackEndTime > now, isAttacker = mine.attackerId == request.role->id;
    // Starting the same kind of attack on the same mine again costs no stamina if `IsRestart`
    // accepts it.
    const bool isRestart = lastFightType == type && fight.IsRestart(request.world, mine.id);
    const int cost = isRestart ? 0 : FightStaminaCost(request, type);

    int status = Begun;
    if (HasNothingToRob(mine, type)) {
        status = NothingToRob;
    } else if (!isFree && (isOwn || IsProtected(request, mine, type))) {
        status = Protected;
    } else if (!isFree && !isRestart &&
               (mine.nextNpcAttackTime < now + NpcAttackSeconds || (isUnderAttack && !isAttacker))) {
        status = AttackedByOther;
    } else if (CurrentStamina(request) < cost) {  // last, since the player may buy stamina then
        status = NotEnoughStamina;
    } else if (isFree) {
        status = WasFree;
    }
    if (status == WasFree) OccupyFreeMine(request, mine);
    if (status == Begun) {
        PayStamina(request, cost);
        mine.attackerId = request.role->id;
        // Reserves the mine for the length of the battle and one more minute. `SimulateMine`
        // delays NPC attacks until then, and other players get `AttackedByOther`.
        mine.attackEndTime =
            now + request.world.tables.Find("battleGlobalConfig", "battleType", LordFightBattleType).Int("battleTime") +
            Minute;
        fight.StartBattle(request.world, mine.id, !isRestart);
        lastFightType = type;
        ownedSince = mine.ownedSince;
    }
    body.Short(status);
    WriteStamina(request, body);
    if (status == Begun) {
        WriteLordBattle(request, body, {request.role, attack.lineup, attack.plan},
                        GetDefendingArmy(request.world, mine));
    } else {
        WriteMineDetail(request, body, mine);
    }
});

static const Reply endMineFight(1192, [](Request& request, Body& body) {
    auto& [fight, type, ownedSince] = request.role->Of<MineFight>();
    // No battle is open, so the request is taken as a repeat and gets the stored reply; nothing is
    // rewarded twice.
    if (fight.target == 0) return fight.ResendReply(body);
    Mine& mine = FindRequestedMine(request, "mId");
    if (mine.id != fight.target) Refuse("没有进行中的战斗");
    const int64_t now = request.world.Now();
    // A paused battle can outlast the time for which the mine is reserved. If another lord has conquered or robbed the
    // mine meanwhile, the battle is lost, and the new owner, who didn't fight, gets no report.
    const bool isTooLate = mine.ownerId != 0 && (mine.ownedSince != ownedSince || IsProtected(request, mine, type));
    const bool isWon = request.Int("battleResult") == Win && !isTooLate;
    body.Short(isWon ? Win : Lose);
    if (isWon) body.Short(type);
    const bool hasOtherOwner = mine.ownerId != 0 && mine.ownerId != request.role->id && !isTooLate;
    if (!isWon) {
        if (hasOtherOwner) AddMineReport(request.world, mine, Defended, *request.role, now);
    } else if (type == OccupyFight) {
        // Before `SetMineOwner`, since the report goes to the owner at that moment.
        if (hasOtherOwner) AddMineReport(request.world, mine, Lost, *request.role, now);
        if (mine.ownerId != request.role->id) SetMineOwner(request.world, mine, *request.role, now);
        AddTaskProgress(request, TaskKind::OccupyMine);
    } else {
        std::vector<std::pair<int, int>> robbedItems;
        // The owner may have collected the yield during the battle, or lost the mine to time. The
        // victory then brings no items but still counts for the ranking and the task.
        if (hasOtherOwner && mine.yield.hours > 0) {
            robbedItems.push_back(RobYield(request.world, mine, now));
            AddMineReport(request.world, mine, Robbed, *request.role, now, robbedItems);
        }
        WriteItemChanges(body, request.role->GainItems(robbedItems));
        ++request.role->Of<MineRecords>().robberyCount;
        AddTaskProgress(request, TaskKind::RobMine);
    }
    // Ends the reservation early, but only if it is still this player's.
    if (mine.attackerId == request.role->id) mine.attackEndTime = 0;
    fight.StoreResultReply(body);
});

static const Reply ownMines(1193, [](Request& request, Body& body) {
    std::vector<const Mine*> playerMines;
    for (const auto& [id, mine] : GetMines(request.world)) {
        if (mine.ownerId == request.role->id) playerMines.push_back(&mine);
    }
    body.List(playerMines, [&](const Mine* mine) { body.Short(mine->city).Short(mine->page); });
});

static const Reply mineDefenceLineup(1194, [](Request& request, Body& body) {
    const Mine& requestedMine = FindOwnMine(request, "mId");
    // Lists the heroes of all the player's mines with the mine each one guards, not just those of
    // the requested mine.
    std::vector<std::pair<int, int>> defenders;
    for (const auto& [id, mine] : GetMines(request.world)) {
        if (mine.ownerId != request.role->id) continue;
        for (const int hero : mine.defenceLineup.heroes) defenders.emplace_back(hero, id);
    }
    body.List(defenders, [&](const auto& post) { body.Int(post.first).Int(post.second); });
    WriteLineup(body, RemoveFormationHeroes(request, requestedMine.defenceLineup));
});

static const Reply attackLineup(1195, [](Request& request, Body& body) {
    WriteLineup(body, RemoveFormationHeroes(request, GetMineAttack(request).lineup));
});

static const Reply attackPlan(1224,
                              [](Request& request, Body& body) { WriteCastPlan(body, GetMineAttack(request).plan); });

static const Reply saveAttackPlan(1225, [](Request& request, Body& body) {
    // One attack plan serves all attacks of the role, while each mine has a defence plan of its
    // own.
    GetMineAttack(request).plan = ReadCastPlan(request);
    body.Int(0);
});

static const Reply defencePlan(1226, [](Request& request, Body& body) {
    WriteCastPlan(body, FindOwnMine(request, "mineId").plan);
});

static const Reply saveDefencePlan(1227, [](Request& request, Body& body) {
    // Lasts as long as the ownership: `RemoveOwner` clears the plan together with the defence
    // lineup.
    FindOwnMine(request, "mineId").plan = ReadCastPlan(request);
    body.Int(0);
});

}  // namespace local_server
