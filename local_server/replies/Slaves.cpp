#include "replies/Slaves.h"

#include <algorithm>

#include "Lords.h"
#include "replies/Friends.h"
#include "replies/Mails.h"
#include "replies/Ranks.h"
#include "replies/Tasks.h"

namespace local_server {

namespace {

enum FightEnd { Won = 0, Lost = 1, NoSuchFight = 2 };
enum NextState { CanBeCaught = 0, WorksForMe = 3 };
enum Squeezed {
    Free = 0,
    ForDiamonds = 1,
    TooFewDiamonds = 2,
    Rescued = 3,
    MustWait = 4,
    NotMySlave = 5,
    TimeIsUp = 7,
    EnoughForToday = 9
};
enum Bought { Done = 0, NotNeeded = 1, NoSlave = 2, TooPoor = 3 };
enum Tended { Well = 0, Nobody = 1, TooEarly = 2, NoDiamonds = 3 };

enum Texts {
    CatchWon = 34,
    CatchLost = 35,
    FightBackWon = 36,
    FightBackLost = 37,
    RescueLost = 32,
    RescueWon = 33,
    WasNotCaught = 38,
    WasCaught = 39,
    WasRescued = 40,
    WasNotRescued = 41,
    SlaveFreedHimself = 42,
    SlaveHeld = 43
};

constexpr int64_t Hour = 3600;
constexpr int ServiceIsOver = 17, CustomMail = 1000;

const DailyTask catchSlave(TaskKind::CatchSlave);

const RankedBy mostCaught(Ranking::SlavesCaught, [](const Request&, Role& lord) { return lord.Of<Slaves>().caught; });

const Row& Rules(const World& world) {
    return world.tables.Find("FriendSlaveConfig", "id", 1);
}

Slave* FindSlave(Role& master, int id) {
    std::vector<Slave>& slaves = master.Of<Slaves>().list;
    const auto found = std::ranges::find(slaves, id, &Slave::roleId);
    return found == slaves.end() ? nullptr : &*found;
}

int Served(const World& world, const Slave& slave) {
    return static_cast<int>(std::min<int64_t>(world.Now() - slave.caughtAt, Rules(world).Int("slaveTime")));
}

int LevelOf(World& world, const Slave& slave) {
    const Role* lord = FindLord(world, slave.roleId);
    return lord ? lord->level : 1;
}

// Gold that the slave earns per hour.
int Pace(World& world, const Slave& slave) {
    const Row& rules = Rules(world);
    const int own = std::clamp(rules.Int("outputBaseSpeed") + rules.Int("outputSpeedAdd") * LevelOf(world, slave),
                               rules.Int("outputSpeedFloorLimit"), rules.Int("outputSpeedTopLimit"));
    return slave.fasterSince ? static_cast<int>(static_cast<float>(own) * rules.Float("speedUpMultiple")) : own;
}

int Earned(World& world, const Slave& slave) {
    Slave slow = slave;
    slow.fasterSince = 0;
    const int64_t served = Served(world, slave);
    const int64_t faster = slave.fasterSince ? std::max<int64_t>(0, slave.caughtAt + served - slave.fasterSince) : 0;
    return static_cast<int>(((served - faster) * Pace(world, slow) + faster * Pace(world, slave)) / Hour);
}

void Leave(World& world, Role& master, int id, SlaveEnd end) {
    const Slave* found = FindSlave(master, id);
    if (!found) return;
    const Slave slave = *found;
    const int earned = Earned(world, slave);
    Slaves& slaves = master.Of<Slaves>();
    std::erase_if(slaves.former, [id](const FormerSlave& former) { return former.roleId == id; });
    slaves.former.push_back({id, end, Served(world, slave), earned});
    std::erase_if(slaves.list, [id](const Slave& other) { return other.roleId == id; });

    Role* lord = FindLord(world, id);
    if (lord && lord->Of<Slaves>().masterId == master.id) lord->Of<Slaves>().masterId = 0;
    const std::string name = lord ? lord->nickname : "";
    Mail mail{.typeId = ServiceIsOver, .words = {name, std::to_string(earned)}};
    if (end != SlaveEnd::TimeIsUp) {
        mail.typeId = CustomMail;
        mail.words = {name + "已经重获自由。离府之前，他为主公赚得" + std::to_string(earned) + "金币。"};
    }
    if (earned > 0) mail.attachments = {{Gold, earned}};
    SendMail(world, master, mail);
}

void LetGoWhoseTimeIsUp(World& world, Role& master) {
    const std::vector<Slave> slaves = master.Of<Slaves>().list;
    for (const Slave& slave : slaves) {
        if (Served(world, slave) >= Rules(world).Int("slaveTime"))
            Leave(world, master, slave.roleId, SlaveEnd::TimeIsUp);
    }
}

const DueMail freedSlaves([](const Request& request) { LetGoWhoseTimeIsUp(request.world, *request.role); });

void Catch(World& world, Role& master, Role& lord, const std::string& model) {
    LetGoWhoseTimeIsUp(world, master);  // frees slaves whose time is over, perhaps including this lord
    Slaves& slaves = master.Of<Slaves>();
    std::erase_if(slaves.former, [&](const FormerSlave& former) { return former.roleId == lord.id; });
    slaves.list.push_back({.roleId = lord.id, .model = model, .caughtAt = world.Now()});
    ++slaves.caught;
    lord.Of<Slaves>().masterId = master.id;
}

// The price for squeezing gold out of a slave, or for placating or bullying him, once more. The first times are free;
// then each one costs more, up to a limit.
int Price(const Row& rules, int times, const char* free, const std::string& costs, const char* limit) {
    const int bought = times - rules.Int(free);
    return bought < 0 ? 0 : std::min(rules.Int(limit), rules.Int(costs + "Base") + bought * rules.Int(costs + "Add"));
}

int Left(const World& world, int64_t moment) {
    return static_cast<int>(std::max<int64_t>(0, moment - world.Now()));
}

// The slave named in the request; null if he isn't the role's slave.
Slave* SlaveOf(const Request& request, const char* key) {
    LetGoWhoseTimeIsUp(request.world, *request.role);
    return FindSlave(*request.role, request.Int(key));
}

// The master's actions on this slave. Their counts are reset on a new day; waiting times continue over midnight.
SlaveTurns& TurnsWith(const Request& request, const Slave& slave) {
    SlaveTurns& turns = request.role->Of<Slaves>().turns[slave.roleId];
    const int today = request.world.Today();
    if (std::exchange(turns.day, today) != today) turns.squeezed = turns.tended = 0;
    return turns;
}

const FormerSlave* FormerOf(const Request& request, int id) {
    const std::vector<FormerSlave>& former = request.role->Of<Slaves>().former;
    const auto found = std::ranges::find(former, id, &FormerSlave::roleId);
    return found == former.end() ? nullptr : &*found;
}

// Takes the price in diamonds. If there aren't enough, writes a refusal and returns false.
bool Buy(const Request& request, Body& body, int price) {
    if (request.role->Count(Diamond) < price) {
        body.Int(TooPoor);
        return false;
    }
    request.role->Pay(Diamond, price);
    body.Int(Done);
    return true;
}

}  // namespace

Role* MasterOf(World& world, Role& role) {
    const int id = role.Of<Slaves>().masterId;
    Role* master = id ? FindLord(world, id) : nullptr;
    const Slave* slave = master ? FindSlave(*master, role.id) : nullptr;
    return slave && Served(world, *slave) < Rules(world).Int("slaveTime") ? master : nullptr;
}

void BeginSlaveFight(const Request& request, SlaveFight fight, int opponentId) {
    Slaves& slaves = request.role->Of<Slaves>();
    slaves.fight = fight;
    slaves.opponentId = opponentId;
    slaves.isReported = false;
}

// Simulates NPC friends: now and then one of them enslaves the player, and later another one frees him.
void CatchUpSlaves(const Request& request) {
    constexpr int64_t betweenRaids = 8 * Hour, beforeFirst = 3 * Hour, untilRescue = Hour / 2;
    World& world = request.world;
    Role& role = *request.role;
    LetGoWhoseTimeIsUp(world, role);
    Slaves& mine = role.Of<Slaves>();
    Role* const master = MasterOf(world, role);
    std::vector<Role*> free;
    for (Role& lord : NpcLords(world)) {
        if (AreFriends(role, lord.id) && &lord != master && !MasterOf(world, lord)) free.push_back(&lord);
    }
    if (free.empty()) return;
    Role& friendly = *free[world.random() % free.size()];
    if (master) {
        if (mine.rescueAt == 0 || world.Now() < mine.rescueAt) return;
        mine.rescueAt = 0;
        Report(world, role, WasRescued, friendly, true);
        Leave(world, *master, role.id, SlaveEnd::FreedByOther);
        return;
    }
    if (mine.nextRaid == 0) mine.nextRaid = world.Now() + beforeFirst;
    if (world.Now() < mine.nextRaid) return;
    mine.nextRaid = world.Now() + betweenRaids;
    const bool isCaught = world.random() % 2 == 0;
    Report(world, role, isCaught ? WasCaught : WasNotCaught, friendly, !isCaught);
    if (!isCaught) return;
    mine.rescueAt = world.Now() + untilRescue;
    Catch(world, friendly, role, "");
}

static const Reply slaveList(1823, [](Request& request, Body& body) {
    CatchUpSlaves(request);
    World& world = request.world;
    body.List(request.role->Of<Slaves>().list, [&](const Slave& slave) {
        const Role* lord = FindLord(world, slave.roleId);
        const SlaveTurns& turns = TurnsWith(request, slave);
        body.Int(slave.roleId).Text(lord ? lord->nickname : "").Text(slave.model).Text(lord ? lord->icon : "");
        body.Int(std::max(0, Rules(world).Int("compressTimes") - turns.squeezed)).Int(Left(world, turns.nextSqueeze));
        body.Byte(slave.fasterSince > 0).Int(LevelOf(world, slave)).Int(Pace(world, slave)).Int(turns.squeezed);
        body.Byte(turns.waitPaidOff).Int(Served(world, slave)).Int(Earned(world, slave));
    });
    body.Int(request.Daily<FriendsDay>().squeezed);
});

static const Reply slaveDetail(1808, [](Request& request, Body& body) {
    constexpr int success = 0, failed = 1;
    World& world = request.world;
    const Slave* slave = SlaveOf(request, "lordId");
    if (!slave) {
        const FormerSlave* former = FormerOf(request, request.Int("lordId"));
        if (!former) {
            body.Int(failed);
            return;
        }
        body.Int(success).Int(static_cast<int>(former->end)).Int(former->served).Int(former->earned);
        return;
    }
    const Row& rules = Rules(world);
    const SlaveTurns& turns = TurnsWith(request, *slave);
    const Role* lord = FindLord(world, slave->roleId);
    body.Int(success).Int(static_cast<int>(SlaveEnd::Slaving)).Int(Served(world, *slave)).Int(Earned(world, *slave));
    body.Text(lord ? lord->icon : "").Text(lord ? lord->nickname : "");
    body.Int(std::max(0, rules.Int("compressTimes") - turns.squeezed)).Int(Left(world, turns.nextSqueeze));
    body.Byte(slave->fasterSince > 0);
    body.Int(std::max(0, rules.Int("placateBullyTimes") - turns.tended)).Int(Left(world, turns.nextTending));
    body.Int(LevelOf(world, *slave)).Int(Pace(world, *slave)).Int(turns.squeezed).Int(turns.tended);
    body.Byte(turns.waitPaidOff).Byte(turns.tendingPaidOff);
});

static const Reply squeeze(1814, [](Request& request, Body& body) {
    World& world = request.world;
    const Row& rules = Rules(world);
    Slave* slave = SlaveOf(request, "freindId");
    if (!slave) {
        const FormerSlave* former = FormerOf(request, request.Int("freindId"));
        if (!former) {
            body.Int(NotMySlave);
            return;
        }
        body.Int(former->end == SlaveEnd::TimeIsUp ? TimeIsUp : Rescued).Int(former->earned).Int(former->served);
        return;
    }
    SlaveTurns& turns = TurnsWith(request, *slave);
    int& today = request.Daily<FriendsDay>().squeezed;
    const int price =
        Price(rules, turns.squeezed, "compressTimes", "buyCompressTimesCost", "buyCompressTimesCostTopLimit");
    if (today >= rules.Int("compressTimesToday")) {
        body.Int(EnoughForToday);
    } else if (!turns.waitPaidOff && Left(world, turns.nextSqueeze) > 0) {
        body.Int(MustWait).Int(Left(world, turns.nextSqueeze));
    } else if (request.role->Count(Diamond) < price) {
        body.Int(TooFewDiamonds);
    } else {
        ++today;
        ++turns.squeezed;
        turns.nextSqueeze = world.Now() + rules.Int("compressCDTime");
        turns.waitPaidOff = false;
        const int gold = Pace(world, *slave) * rules.Int("compressAwardRatio");
        body.Int(price > 0 ? ForDiamonds : Free).Int(gold).Int(request.role->Gain(Gold, gold).count);
        if (price > 0) body.Int(price).Int(request.role->Pay(Diamond, price).count);
        body.Int(std::max(0, rules.Int("compressTimes") - turns.squeezed)).Int(Left(world, turns.nextSqueeze));
        body.Int(turns.squeezed).Int(today);
    }
});

static const Reply endSqueezeWait(1815, [](Request& request, Body& body) {
    const Slave* slave = SlaveOf(request, "friendId");
    const int price = Rules(request.world).Int("clearCompressCDTimeCost");
    if (!slave) {
        body.Int(NoSlave);
        return;
    }
    SlaveTurns& turns = TurnsWith(request, *slave);
    if (Left(request.world, turns.nextSqueeze) == 0 || turns.waitPaidOff) {
        body.Int(NotNeeded);
    } else if (Buy(request, body, price)) {
        turns.waitPaidOff = true;
        body.Int(price).Int(request.role->Count(Diamond));
    }
});

static const Reply speedUp(1816, [](Request& request, Body& body) {
    Slave* slave = SlaveOf(request, "friendId");
    const int price = Rules(request.world).Int("speedUpCost");
    if (!slave || slave->fasterSince > 0) {
        body.Int(slave ? NotNeeded : NoSlave);
    } else if (Buy(request, body, price)) {
        slave->fasterSince = request.world.Now();
        body.Int(Pace(request.world, *slave)).Int(Earned(request.world, *slave));
        body.Int(price).Int(request.role->Count(Diamond));
    }
});

static const Reply release(1817, [](Request& request, Body& body) {
    constexpr int released = 0, notMine = 1;
    const Slave* slave = SlaveOf(request, "friendId");
    if (!slave) {
        body.Int(notMine);
        return;
    }
    const int id = slave->roleId, earned = Earned(request.world, *slave);
    body.Int(released).Int(earned).Int(Served(request.world, *slave));
    body.Int(request.role->Gain(Gold, earned).count);
    std::erase_if(request.role->Of<Slaves>().list, [id](const Slave& other) { return other.roleId == id; });
});

// Placating or bullying a slave always brings the same reward, with a chance for ten times as much.
static const Reply tend(1818, [](Request& request, Body& body) {
    constexpr int firstDeed = 44, lastDeed = 49, luck = 20, tenfold = 10;
    World& world = request.world;
    const Row& rules = Rules(world);
    Slave* slave = SlaveOf(request, "friendId");
    if (!slave || request.Int("type") < firstDeed || request.Int("type") > lastDeed) {
        body.Int(Nobody);
        return;
    }
    SlaveTurns& turns = TurnsWith(request, *slave);
    const int price =
        Price(rules, turns.tended, "placateBullyTimes", "buyPlacateBullyTimesCost", "buyPlacateBullyTimesCostLimit");
    if (!turns.tendingPaidOff && Left(world, turns.nextTending) > 0) {
        body.Int(TooEarly).Int(Left(world, turns.nextTending));
        return;
    }
    if (request.role->Count(Diamond) < price) {
        body.Int(NoDiamonds).Int(request.role->Count(Diamond));
        return;
    }
    int band = 0;
    for (const auto& [id, row] : world.tables.Get("FriendPlacateBullyAwardConfig", "id")) {
        if (request.role->level >= row.Int("beginLv") && request.role->level <= row.Int("endLv")) band = id;
    }
    const Row* award = nullptr;
    float chance = std::uniform_real_distribution<float>(0, 1)(world.random);
    for (const auto& [id, row] : world.tables.Get("FriendPlacateBullyAwardDetailConfig", "id")) {
        if (row.Int("awardId") != band || (award && chance < 0)) continue;
        award = &row;
        chance -= row.Float("ratio");
    }
    if (!award) Refuse("没有可领取的奖励");
    const bool isLucky = world.random() % luck == 0;
    ++turns.tended;
    turns.nextTending = world.Now() + rules.Int("placateBullyCDTime");
    turns.tendingPaidOff = false;
    const int diamonds = request.role->Pay(Diamond, price).count;
    const Change gained = request.role->Gain(award->Int("itemId"), award->Int("count") * (isLucky ? tenfold : 1));
    body.Int(Well).Int(gained.typeId).Int(gained.count).Int(gained.changed);
    body.Int(price).Int(gained.typeId == Diamond ? gained.count : diamonds);
    body.Int(Left(world, turns.nextTending)).Int(std::max(0, rules.Int("placateBullyTimes") - turns.tended));
    body.Int(turns.tended).Byte(!isLucky);
});

static const Reply endTendingWait(1819, [](Request& request, Body& body) {
    const Slave* slave = SlaveOf(request, "friendId");
    const int price = Rules(request.world).Int("clearPlacateBullyCDTimeCost");
    if (!slave) {
        body.Int(NoSlave);
        return;
    }
    SlaveTurns& turns = TurnsWith(request, *slave);
    if (Left(request.world, turns.nextTending) == 0 || turns.tendingPaidOff) {
        body.Int(NotNeeded);
    } else if (Buy(request, body, price)) {
        turns.tendingPaidOff = true;
        body.Int(price).Int(request.role->Count(Diamond));
    }
});

// --- Battles for slaves

using EndFight = int (*)(Request& request, Role& opponent, bool won);  // returns the new relation to the opponent

static void WriteFightEnd(Request& request, Body& body, SlaveFight fight, EndFight end) {
    Slaves& slaves = request.role->Of<Slaves>();
    Role* opponent = FindLord(request.world, request.Int("friendId"));
    if (!opponent || slaves.fight != fight || slaves.opponentId != opponent->id) {
        body.Int(NoSuchFight);
        return;
    }
    if (!slaves.isReported) {
        const bool won = request.Int("result") == 0;
        slaves.isReported = true;
        slaves.answer = won ? Won : Lost;
        slaves.nextState = end(request, *opponent, won);
        if (slaves.nextState < 0) slaves.answer = NoSuchFight;
    }
    body.Int(slaves.answer);
    if (slaves.answer == Won) body.Int(slaves.nextState);
}

constexpr int SomebodyWasFaster = -1;

static const Reply catchEnd(1820, [](Request& request, Body& body) {
    WriteFightEnd(request, body, SlaveFight::Catch, [](Request& request, Role& lord, bool won) -> int {
        if (won && MasterOf(request.world, lord)) return SomebodyWasFaster;
        Report(request.world, *request.role, won ? CatchWon : CatchLost, lord, won);
        if (won) {
            Catch(request.world, *request.role, lord, request.Text("prefabName"));
            CountTask(request, TaskKind::CatchSlave);
        }
        Report(request.world, lord, won ? WasCaught : WasNotCaught, *request.role, !won);
        return WorksForMe;
    });
});

static const Reply rescueEnd(1821, [](Request& request, Body& body) {
    WriteFightEnd(request, body, SlaveFight::Rescue, [](Request& request, Role& lord, bool won) -> int {
        Role* master = MasterOf(request.world, lord);
        Report(request.world, *request.role, won ? RescueWon : RescueLost, lord, won);
        if (won && master) Leave(request.world, *master, lord.id, SlaveEnd::FreedByOther);
        Report(request.world, lord, won ? WasRescued : WasNotRescued, *request.role, won);
        return CanBeCaught;
    });
});

static const Reply fightBackEnd(1822, [](Request& request, Body& body) {
    WriteFightEnd(request, body, SlaveFight::FightBack, [](Request& request, Role& master, bool won) -> int {
        Report(request.world, *request.role, won ? FightBackWon : FightBackLost, master, won);
        if (won) Leave(request.world, master, request.role->id, SlaveEnd::FreedHimself);
        Report(request.world, master, won ? SlaveFreedHimself : SlaveHeld, *request.role, !won);
        return CanBeCaught;
    });
});

}  // namespace local_server
