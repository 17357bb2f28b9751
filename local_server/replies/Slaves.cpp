/*
 * Lets players enslave friends after a won fight, earn gold from them, and lose them again when
 * their time is up or somebody frees them. Each slavery is stored twice: as an entry in the
 * master's `list` and as `masterId` of the enslaved lord; `FindMaster` trusts it only if both
 * agree. Nothing runs on a timer: expired slaves are released when a request needs the list or
 * when due mails are sent. A fight is checked by `CheckSlaveFight`, remembered by
 * `StartSlaveFight`, and settled by one of the requests 1820 to 1822. Settings come from a single
 * table row.
 */
#include "replies/Slaves.h"

#include <algorithm>

#include "Armies.h"
#include "Lords.h"
#include "replies/Friends.h"
#include "replies/Mails.h"
#include "replies/Ranks.h"
#include "replies/Tasks.h"

namespace local_server {

namespace {

// Results of the requests 1820 to 1822. Only `Won` is followed by a `RelationAfterFight`.
enum FightReportResult { Won = 0, Lost = 1, NoSuchFight = 2 };
enum RelationAfterFight { CanBeCaught = 0, WorksForMe = 3 };
// Results of request 1814. The fields that follow in the reply depend on the result.
enum SqueezeResult {
    Free = 0,
    PaidWithDiamonds = 1,
    TooFewDiamonds = 2,
    Rescued = 3,
    MustWait = 4,
    NotMySlave = 5,
    TimeIsUp = 7,
    EnoughForToday = 9
};
// Results for speeding up a slave and for skipping a waiting time. `PayDiamonds` writes `Done` and
// `NotEnoughDiamonds`.
enum PurchaseResult { Done = 0, NotNeeded = 1, NoSlave = 2, NotEnoughDiamonds = 3 };
enum TreatmentResult { Treated = 0, InvalidSlave = 1, TooEarly = 2, NoDiamonds = 3 };

// Texts for friend reports. Most fights produce a pair: one text for the player and another one
// for his opponent.
enum ReportText {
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
constexpr int ServiceEndMailType = 17, CustomMailType = 1000;

const DailyTask catchSlaveTask(TaskKind::CatchSlave);

// The score counts captures, not current slaves, so it doesn't drop when a slave leaves, and
// catching the same lord twice counts twice.
const RankListScore slaveRanking(Ranking::SlavesCaught,
                                 [](const Request&, Role& lord) { return lord.Of<Slaves>().enslavedLordCount; });

const Row& SlaveRules(const World& world) {
    return world.tables.Find("FriendSlaveConfig", "id", 1);
}

// The pointer leads into the master's vector, so it must not be used after a slave has been added
// to or removed from the list.
Slave* FindSlave(Role& master, int id) {
    std::vector<Slave>& slaves = master.Of<Slaves>().list;
    const auto found = std::ranges::find(slaves, id, &Slave::roleId);
    return found == slaves.end() ? nullptr : &*found;
}

int ServedSeconds(const World& world, const Slave& slave) {
    // Time beyond `slaveTime` doesn't count, so a slave who is released late has earned no more
    // than one released on time.
    return static_cast<int>(std::min<int64_t>(world.Now() - slave.captureTime, SlaveRules(world).Int("slaveTime")));
}

int SlaveLevel(World& world, const Slave& slave) {
    const Role* lord = FindLord(world, slave.roleId);
    return lord ? lord->level : 1;
}

// Gold that the slave earns per hour.
int GoldPerHour(World& world, const Slave& slave) {
    const Row& rules = SlaveRules(world);
    // The limits apply before the speed-up. With a base of 100, 10 per level and limits of 150 and
    // 400, a slave of level 20 earns 300, and one of level 50 earns 400. A speed-up multiple of 2
    // then brings the latter to 800, beyond the top limit.
    const int baseGold =
        std::clamp(rules.Int("outputBaseSpeed") + rules.Int("outputSpeedAdd") * SlaveLevel(world, slave),
                   rules.Int("outputSpeedFloorLimit"), rules.Int("outputSpeedTopLimit"));
    return slave.speedUpStartTime ? static_cast<int>(static_cast<float>(baseGold) * rules.Float("speedUpMultiple"))
                                  : baseGold;
}

// Adds up the time before and after the speed-up, each at its own rate. If a slave has served 7200
// seconds and was sped up after 3600, at 100 gold per hour and a multiple of 2, he has earned
// (3600 * 100 + 3600 * 200) / 3600 = 300. Both rates use the lord's present level, so the whole
// sum rises when he levels up.
int GoldEarnedBySlave(World& world, const Slave& slave) {
    Slave slaveBeforeSpeedUp = slave;
    slaveBeforeSpeedUp.speedUpStartTime = 0;
    const int64_t servedSeconds = ServedSeconds(world, slave);
    // The end of the counted service is the capture time plus the limited served time, so a
    // speed-up can't earn gold beyond the end of the service.
    const int64_t doubleSpeedSeconds =
        slave.speedUpStartTime ? std::max<int64_t>(0, slave.captureTime + servedSeconds - slave.speedUpStartTime) : 0;
    return static_cast<int>(((servedSeconds - doubleSpeedSeconds) * GoldPerHour(world, slaveBeforeSpeedUp) +
                             doubleSpeedSeconds * GoldPerHour(world, slave)) /
                            Hour);
}

// Ends a slavery and mails the earned gold to the master. Does nothing if the lord isn't in the
// master's list, so callers needn't check that first.
void ReleaseSlave(World& world, Role& master, int id, SlaveryEnd reason) {
    const Slave* found = FindSlave(master, id);
    if (!found) return;
    // A copy, because `found` points into the list from which the slave is erased below.
    const Slave slave = *found;
    const int earnedGold = GoldEarnedBySlave(world, slave);
    Slaves& slaves = master.Of<Slaves>();
    // Keeps one entry per lord, so that `FindFormerSlave` finds the latest service.
    std::erase_if(slaves.formerSlaves, [id](const FormerSlave& former) { return former.roleId == id; });
    slaves.formerSlaves.push_back({id, reason, ServedSeconds(world, slave), earnedGold});
    std::erase_if(slaves.list, [id](const Slave& other) { return other.roleId == id; });

    Role* lord = FindLord(world, id);
    // Another master may have caught the lord after his time was up but before this release; his
    // `masterId` must then stay.
    if (lord && lord->Of<Slaves>().masterId == master.id) lord->Of<Slaves>().masterId = 0;
    const std::string name = lord ? lord->nickname : "";
    Mail mail{.typeId = ServiceEndMailType, .words = {name, std::to_string(earnedGold)}};
    if (reason != SlaveryEnd::TimeIsUp) {
        mail.typeId = CustomMailType;
        mail.words = {name + "已经重获自由。离府之前，共为主公赚得" + std::to_string(earnedGold) + "金币。"};
    }
    if (earnedGold > 0) mail.attachments = {{Gold, earnedGold}};
    SendMail(world, master, mail);
}

void ReleaseExpiredSlaves(World& world, Role& master) {
    // Iterates over a copy, since `ReleaseSlave` erases from the list itself.
    const std::vector<Slave> slaves = master.Of<Slaves>().list;
    for (const Slave& slave : slaves) {
        if (ServedSeconds(world, slave) >= SlaveRules(world).Int("slaveTime"))
            ReleaseSlave(world, master, slave.roleId, SlaveryEnd::TimeIsUp);
    }
}

// Sends the mails about finished services even if the master doesn't open his list of slaves.
const DueMailSender expiredSlaveMails([](const Request& request) {
    ReleaseExpiredSlaves(request.world, *request.role);
});

void EnslaveLord(World& world, Role& master, Role& lord, const std::string& model) {
    ReleaseExpiredSlaves(world, master);  // frees slaves whose time is over, perhaps including this lord
    Slaves& slaves = master.Of<Slaves>();
    // Must follow the release above, which may just have added this lord to the former slaves. A
    // lord is either a slave or a former slave of the same master, not both.
    std::erase_if(slaves.formerSlaves, [&](const FormerSlave& former) { return former.roleId == lord.id; });
    // If an expired entry for the same lord were still in the list, its later release would erase
    // this new one too, since entries are erased by role id.
    slaves.list.push_back({.roleId = lord.id, .model = model, .captureTime = world.Now()});
    ++slaves.enslavedLordCount;
    lord.Of<Slaves>().masterId = master.id;
    lord.Of<Slaves>().rescueTime = 0;  // may still be set if he has freed himself from his last master
}

// The price for squeezing gold out of a slave, or for placating or bullying him, once more. The first times are free;
// then each one costs more, up to a limit.
int ActionPrice(const Row& rules, int times, const char* freeTimesKey, const std::string& priceKeyPrefix,
                const char* maxPriceKey) {
    // With 3 free times, a base price of 10, 5 more each time and a limit of 30, the first three
    // actions (`times` 0 to 2) are free, the fourth costs 10, the fifth 15, and from the eighth on
    // the price stays at 30.
    const int bought = times - rules.Int(freeTimesKey);
    return bought < 0 ? 0
                      : std::min(rules.Int(maxPriceKey),
                                 rules.Int(priceKeyPrefix + "Base") + bought * rules.Int(priceKeyPrefix + "Add"));
}

// Returns 0 for a time that has passed, and so also for one that was never set.
int SecondsUntil(const World& world, int64_t time) {
    return static_cast<int>(std::max<int64_t>(0, time - world.Now()));
}

// The slave named in the request; null if he isn't the role's slave.
Slave* FindRequestedSlave(const Request& request, const char* key) {
    // A slave whose time has just run out moves to the former slaves here, so callers get null and
    // can then report how his service ended.
    ReleaseExpiredSlaves(request.world, *request.role);
    return FindSlave(*request.role, request.Int(key));
}

// The master's actions on this slave. Their counts are reset on a new day; waiting times continue over midnight.
MasterActions& GetPastMasterActions(const Request& request, const Slave& slave) {
    // The entry belongs to the lord, not to one capture: releasing him and catching him again on
    // the same day brings no new free actions and doesn't end a waiting time.
    MasterActions& actions = request.role->Of<Slaves>().actionsByLord[slave.roleId];
    const int today = request.world.Today();
    // `std::exchange` stores today and returns the day before the call, so the counts are reset
    // only by the first access of a day.
    if (std::exchange(actions.day, today) != today) actions.squeezeCount = actions.treatmentCount = 0;
    return actions;
}

const FormerSlave* FindFormerSlave(const Request& request, int id) {
    const std::vector<FormerSlave>& formerSlaves = request.role->Of<Slaves>().formerSlaves;
    const auto found = std::ranges::find(formerSlaves, id, &FormerSlave::roleId);
    return found == formerSlaves.end() ? nullptr : &*found;
}

// Takes the price in diamonds. If there aren't enough, writes a refusal and returns false.
bool PayDiamonds(const Request& request, Body& body, int price) {
    if (request.role->ItemCount(Diamond) < price) {
        body.Int(NotEnoughDiamonds);
        return false;
    }
    request.role->PayItem(Diamond, price);
    body.Int(Done);
    return true;
}

}  // namespace

// Returns the lord for whom the role works now, or null. `masterId` alone isn't enough: it stays
// set when a service expires unnoticed or when the master dismisses the slave through request
// 1817. That is why the master's list and the served time are checked as well.
Role* FindMaster(World& world, Role& role) {
    const int id = role.Of<Slaves>().masterId;
    Role* master = id ? FindLord(world, id) : nullptr;
    const Slave* slave = master ? FindSlave(*master, role.id) : nullptr;
    return slave && ServedSeconds(world, *slave) < SlaveRules(world).Int("slaveTime") ? master : nullptr;
}

static bool OwnsMaxSlaves(const Request& request) {
    const Row& vip = request.world.tables.Find("VipInfoConfig", "VipID", request.role->vipLevel);
    // Slaves whose time is over must not take up places.
    ReleaseExpiredSlaves(request.world, *request.role);
    return std::ssize(request.role->Of<Slaves>().list) >= vip.Int("slaveFriendNum");
}

void StartSlaveFight(const Request& request, SlaveFight fight, int opponentId) {
    Slaves& slaves = request.role->Of<Slaves>();
    slaves.fight = fight;
    slaves.opponentId = opponentId;
    // Allows the end of this fight to be applied once; see `ApplyAndWriteFightResult`.
    slaves.hasFightResult = false;
}

// Friend lists may be outdated, since friends catch and free each other at any time.
void CheckSlaveFight(const Request& request, SlaveFight fight, Role& opponent) {
    const Role* playerMaster = FindMaster(request.world, *request.role);
    if (fight == SlaveFight::FightBack && playerMaster != &opponent) Refuse("您已不是对方的奴隶");
    // A rescue needs no check here: if the lord has no master any more when the fight ends, nobody
    // is released.
    if (fight != SlaveFight::Catch) return;
    if (!AreFriends(*request.role, opponent.id)) Refuse("对方已经不是您的好友了");
    if (playerMaster == &opponent) Refuse("您正在为对方效力，请先斗地主");
    if (const Role* master = FindMaster(request.world, opponent))
        Refuse(master == request.role ? "对方已经是您的奴隶" : "对方刚被别人抓走了");
    if (OwnsMaxSlaves(request)) Refuse("奴隶已满,不能抓捕");
}

// Simulates NPC friends: now and then one of them tries to enslave the player, and later another one frees him.
void SimulateSlaveRaids(const Request& request) {
    constexpr int64_t raidInterval = 8 * Hour, firstRaidDelay = 3 * Hour, rescueDelay = Hour / 2;
    World& world = request.world;
    Role& role = *request.role;
    ReleaseExpiredSlaves(world, role);
    Slaves& slaveData = role.Of<Slaves>();
    Role* const master = FindMaster(world, role);
    std::vector<Role*> freeNpcFriends;
    for (Role& lord : NpcLords(world)) {
        // Leaves out the player's own master, so that somebody else frees him, and friends who are
        // slaves themselves.
        if (AreFriends(role, lord.id) && &lord != master && !FindMaster(world, lord)) freeNpcFriends.push_back(&lord);
    }
    // Without a free friend nothing happens, and the times stay as they are, so a due raid or
    // rescue takes place at a later call.
    if (freeNpcFriends.empty()) return;
    Role& npcFriend = *freeNpcFriends[world.random() % freeNpcFriends.size()];
    if (master) {
        // A rescue time of 0 means that no rescue is planned. A player caught at 10:00 is freed by
        // the first call from 10:30 on.
        if (slaveData.rescueTime == 0 || world.Now() < slaveData.rescueTime) return;
        slaveData.rescueTime = 0;
        AddFriendReport(world, role, WasRescued, npcFriend, true);
        ReleaseSlave(world, *master, role.id, SlaveryEnd::FreedByOther);
        return;
    }
    // The first call only plans a raid, so a new player is left alone for three hours.
    if (slaveData.nextRaidTime == 0) slaveData.nextRaidTime = world.Now() + firstRaidDelay;
    if (world.Now() < slaveData.nextRaidTime) return;
    // Counts from now, not from the planned time: after a day's absence the player faces one raid,
    // not three. The interval starts even if the raid fails.
    slaveData.nextRaidTime = world.Now() + raidInterval;
    const bool isCaught =
        DoesAttackerWin(world, LineupPower(world, npcFriend, npcFriend.lineup), LineupPower(world, role, role.lineup));
    AddFriendReport(world, role, isCaught ? WasCaught : WasNotCaught, npcFriend, !isCaught);
    if (!isCaught) return;
    EnslaveLord(world, npcFriend, role, "");
    // Must follow `EnslaveLord`, which sets the rescue time to 0.
    slaveData.rescueTime = world.Now() + rescueDelay;
}

static const Reply slaveList(1823, [](Request& request, Body& body) {
    // Comes first, since it removes expired slaves from the list written below, and may also
    // enslave or free the player.
    SimulateSlaveRaids(request);
    World& world = request.world;
    body.List(request.role->Of<Slaves>().list, [&](const Slave& slave) {
        const Role* lord = FindLord(world, slave.roleId);
        const MasterActions& actions = GetPastMasterActions(request, slave);
        body.Int(slave.roleId).Text(lord ? lord->nickname : "").Text(slave.model).Text(lord ? lord->icon : "");
        // Shows how many free squeezes are left; paid ones don't make the number negative.
        body.Int(std::max(0, SlaveRules(world).Int("compressTimes") - actions.squeezeCount))
            .Int(SecondsUntil(world, actions.nextSqueezeTime));
        body.Byte(slave.speedUpStartTime > 0)
            .Int(SlaveLevel(world, slave))
            .Int(GoldPerHour(world, slave))
            .Int(actions.squeezeCount);
        body.Byte(actions.isSqueezeWaitSkipped).Int(ServedSeconds(world, slave)).Int(GoldEarnedBySlave(world, slave));
    });
    body.Int(request.Daily<DailyFriendData>().squeezeCount);
});

// For a former slave the reply ends after the reason, the served time and the earned gold. For a
// present one the same fields come first, with `StillSlave` as the reason, followed by his
// details.
static const Reply slaveDetail(1808, [](Request& request, Body& body) {
    constexpr int success = 0, failed = 1;
    World& world = request.world;
    const Slave* slave = FindRequestedSlave(request, "lordId");
    if (!slave) {
        const FormerSlave* former = FindFormerSlave(request, request.Int("lordId"));
        if (!former) {
            body.Int(failed);
            return;
        }
        body.Int(success)
            .Int(static_cast<int>(former->releaseReason))
            .Int(former->servedSeconds)
            .Int(former->earnedGold);
        return;
    }
    const Row& rules = SlaveRules(world);
    const MasterActions& actions = GetPastMasterActions(request, *slave);
    const Role* lord = FindLord(world, slave->roleId);
    body.Int(success)
        .Int(static_cast<int>(SlaveryEnd::StillSlave))
        .Int(ServedSeconds(world, *slave))
        .Int(GoldEarnedBySlave(world, *slave));
    body.Text(lord ? lord->icon : "").Text(lord ? lord->nickname : "");
    body.Int(std::max(0, rules.Int("compressTimes") - actions.squeezeCount))
        .Int(SecondsUntil(world, actions.nextSqueezeTime));
    body.Byte(slave->speedUpStartTime > 0);
    body.Int(std::max(0, rules.Int("placateBullyTimes") - actions.treatmentCount))
        .Int(SecondsUntil(world, actions.nextTreatmentTime));
    body.Int(SlaveLevel(world, *slave))
        .Int(GoldPerHour(world, *slave))
        .Int(actions.squeezeCount)
        .Int(actions.treatmentCount);
    body.Byte(actions.isSqueezeWaitSkipped).Byte(actions.isTreatmentWaitSkipped);
});

// Squeezing brings gold at once, in addition to what the slave earns by the hour. The checks run
// before anything changes, so a refused squeeze costs no diamonds and isn't counted.
static const Reply squeezeSlave(1814, [](Request& request, Body& body) {
    World& world = request.world;
    const Row& rules = SlaveRules(world);
    Slave* slave = FindRequestedSlave(request, "freindId");
    if (!slave) {
        const FormerSlave* former = FindFormerSlave(request, request.Int("freindId"));
        if (!former) {
            body.Int(NotMySlave);
            return;
        }
        // `TimeIsUp` only if the service ran its full time; every other reason is reported as a
        // rescue.
        body.Int(former->releaseReason == SlaveryEnd::TimeIsUp ? TimeIsUp : Rescued)
            .Int(former->earnedGold)
            .Int(former->servedSeconds);
        return;
    }
    MasterActions& actions = GetPastMasterActions(request, *slave);
    // Counts the squeezes of all slaves together, while `actions.squeezeCount` belongs to this
    // one. It is a reference, so the increment below changes the stored count.
    int& today = request.Daily<DailyFriendData>().squeezeCount;
    // Depends on the count before this squeeze, so it must be computed before the increment.
    const int price = ActionPrice(rules, actions.squeezeCount, "compressTimes", "buyCompressTimesCost",
                                  "buyCompressTimesCostTopLimit");
    if (today >= rules.Int("compressTimesToday")) {
        body.Int(EnoughForToday);
    } else if (!actions.isSqueezeWaitSkipped && SecondsUntil(world, actions.nextSqueezeTime) > 0) {
        body.Int(MustWait).Int(SecondsUntil(world, actions.nextSqueezeTime));
    } else if (request.role->ItemCount(Diamond) < price) {
        body.Int(TooFewDiamonds);
    } else {
        ++today;
        ++actions.squeezeCount;
        actions.nextSqueezeTime = world.Now() + rules.Int("compressCDTime");
        // A skip is good for one squeeze; the new waiting time applies again.
        actions.isSqueezeWaitSkipped = false;
        // At 200 gold per hour and a ratio of 2, a squeeze brings 400 gold. A speed-up raises this
        // too.
        const int gold = GoldPerHour(world, *slave) * rules.Int("compressAwardRatio");
        body.Int(price > 0 ? PaidWithDiamonds : Free).Int(gold).Int(request.role->GainItem(Gold, gold).count);
        if (price > 0) body.Int(price).Int(request.role->PayItem(Diamond, price).count);
        body.Int(std::max(0, rules.Int("compressTimes") - actions.squeezeCount))
            .Int(SecondsUntil(world, actions.nextSqueezeTime));
        body.Int(actions.squeezeCount).Int(today);
    }
});

static const Reply skipSqueezeWait(1815, [](Request& request, Body& body) {
    const Slave* slave = FindRequestedSlave(request, "friendId");
    const int price = SlaveRules(request.world).Int("clearCompressCDTimeCost");
    if (!slave) {
        body.Int(NoSlave);
        return;
    }
    // Doesn't sell a skip that would be of no use today.
    if (request.Daily<DailyFriendData>().squeezeCount >= SlaveRules(request.world).Int("compressTimesToday"))
        Refuse("今日压榨次数用完,不能压榨好友");
    MasterActions& actions = GetPastMasterActions(request, *slave);
    if (SecondsUntil(request.world, actions.nextSqueezeTime) == 0 || actions.isSqueezeWaitSkipped) {
        body.Int(NotNeeded);
    } else if (PayDiamonds(request, body, price)) {
        // Only sets a flag and leaves `nextSqueezeTime` alone, so the replies 1808 and 1823 still
        // show the remaining seconds next to the flag.
        actions.isSqueezeWaitSkipped = true;
        body.Int(price).Int(request.role->ItemCount(Diamond));
    }
});

static const Reply speedUpSlave(1816, [](Request& request, Body& body) {
    Slave* slave = FindRequestedSlave(request, "friendId");
    const int price = SlaveRules(request.world).Int("speedUpCost");
    // A speed-up lasts until the end of the service, so it can be bought once per capture.
    if (!slave || slave->speedUpStartTime > 0) {
        body.Int(slave ? NotNeeded : NoSlave);
    } else if (PayDiamonds(request, body, price)) {
        // Must be set before the next line, so that the reply shows the higher rate. The gold
        // earned so far doesn't jump, since only the time from now on counts at that rate.
        slave->speedUpStartTime = request.world.Now();
        body.Int(GoldPerHour(request.world, *slave)).Int(GoldEarnedBySlave(request.world, *slave));
        body.Int(price).Int(request.role->ItemCount(Diamond));
    }
});

static const Reply releaseSlave(1817, [](Request& request, Body& body) {
    constexpr int released = 0, notMySlave = 1;
    const Slave* slave = FindRequestedSlave(request, "friendId");
    if (!slave) {
        body.Int(notMySlave);
        return;
    }
    // Read before the slave is erased from the list, after which `slave` no longer points to him.
    const int id = slave->roleId, earnedGold = GoldEarnedBySlave(request.world, *slave);
    body.Int(released).Int(earnedGold).Int(ServedSeconds(request.world, *slave));
    body.Int(request.role->GainItem(Gold, earnedGold).count);
    // Unlike `ReleaseSlave`, this sends no mail, since the gold was paid directly, and adds no
    // former slave. A later request for this lord is answered as if he had never served.
    std::erase_if(request.role->Of<Slaves>().list, [id](const Slave& other) { return other.roleId == id; });
});

// Placating or bullying a slave always brings the same reward, with a chance for ten times as much.
static const Reply treatSlave(1818, [](Request& request, Body& body) {
    // The types 44 to 49 are accepted. One treatment in 20 on average is lucky.
    constexpr int firstTreatment = 44, lastTreatment = 49, luckyInterval = 20, luckyFactor = 10;
    World& world = request.world;
    const Row& rules = SlaveRules(world);
    Slave* slave = FindRequestedSlave(request, "friendId");
    if (!slave || request.Int("type") < firstTreatment || request.Int("type") > lastTreatment) {
        body.Int(InvalidSlave);
        return;
    }
    MasterActions& actions = GetPastMasterActions(request, *slave);
    // The price follows the count for this slave alone; unlike squeezing, there is no daily limit
    // over all slaves.
    const int price = ActionPrice(rules, actions.treatmentCount, "placateBullyTimes", "buyPlacateBullyTimesCost",
                                  "buyPlacateBullyTimesCostLimit");
    if (!actions.isTreatmentWaitSkipped && SecondsUntil(world, actions.nextTreatmentTime) > 0) {
        body.Int(TooEarly).Int(SecondsUntil(world, actions.nextTreatmentTime));
        return;
    }
    if (request.role->ItemCount(Diamond) < price) {
        body.Int(NoDiamonds).Int(request.role->ItemCount(Diamond));
        return;
    }
    int levelRangeId = 0;
    for (const auto& [id, row] : world.tables.Get("FriendPlacateBullyAwardConfig", "id")) {
        if (request.role->level >= row.Int("beginLv") && request.role->level <= row.Int("endLv")) levelRangeId = id;
    }
    const Row* award = nullptr;
    // Draws a row with a probability equal to its `ratio`. With ratios of 0.5, 0.3 and 0.2 and a
    // draw of 0.6, the first row leaves 0.1, the second one is taken and leaves -0.2, and the
    // third is skipped. If the ratios add up to less than the draw, the last row of the range
    // wins.
    float remainingChance = std::uniform_real_distribution<float>(0, 1)(world.random);
    for (const auto& [id, row] : world.tables.Get("FriendPlacateBullyAwardDetailConfig", "id")) {
        if (row.Int("awardId") != levelRangeId || (award && remainingChance < 0)) continue;
        award = &row;
        remainingChance -= row.Float("ratio");
    }
    // Comes before the payment and the counting, so a missing award costs the player nothing.
    if (!award) Refuse("没有可领取的奖励");
    const bool isLucky = world.random() % luckyInterval == 0;
    ++actions.treatmentCount;
    actions.nextTreatmentTime = world.Now() + rules.Int("placateBullyCDTime");
    actions.isTreatmentWaitSkipped = false;
    const int diamonds = request.role->PayItem(Diamond, price).count;
    const ItemChange gained =
        request.role->GainItem(award->Int("itemId"), award->Int("count") * (isLucky ? luckyFactor : 1));
    body.Int(Treated).Int(gained.typeId).Int(gained.count).Int(gained.difference);
    // If the award itself is diamonds, the balance after the payment is outdated, so the one after
    // the gain is sent.
    body.Int(price).Int(gained.typeId == Diamond ? gained.count : diamonds);
    body.Int(SecondsUntil(world, actions.nextTreatmentTime))
        .Int(std::max(0, rules.Int("placateBullyTimes") - actions.treatmentCount));
    body.Int(actions.treatmentCount).Byte(!isLucky);
});

static const Reply skipTreatmentWait(1819, [](Request& request, Body& body) {
    const Slave* slave = FindRequestedSlave(request, "friendId");
    const int price = SlaveRules(request.world).Int("clearPlacateBullyCDTimeCost");
    if (!slave) {
        body.Int(NoSlave);
        return;
    }
    MasterActions& actions = GetPastMasterActions(request, *slave);
    // An unused skip can't be bought again, and none is sold when the next treatment is already
    // possible.
    if (SecondsUntil(request.world, actions.nextTreatmentTime) == 0 || actions.isTreatmentWaitSkipped) {
        body.Int(NotNeeded);
    } else if (PayDiamonds(request, body, price)) {
        actions.isTreatmentWaitSkipped = true;
        body.Int(price).Int(request.role->ItemCount(Diamond));
    }
});

// --- Battles for slaves

using ApplyFightResult = int (*)(Request& request, Role& opponent,
                                 bool won);  // returns the new relation to the opponent

// Settles the fight that `StartSlaveFight` remembered. `applyResult` runs once per fight; if the
// client reports the end again, it gets the stored answer, without a second capture, release or
// friend report.
static void ApplyAndWriteFightResult(Request& request, Body& body, SlaveFight fight, ApplyFightResult applyResult) {
    Slaves& slaves = request.role->Of<Slaves>();
    Role* opponent = FindLord(request.world, request.Int("friendId"));
    // The report must match the kind of fight and the opponent stored at the start.
    if (!opponent || slaves.fight != fight || slaves.opponentId != opponent->id) {
        body.Int(NoSuchFight);
        return;
    }
    if (!slaves.hasFightResult) {
        const bool won = request.Int("result") == 0;
        slaves.hasFightResult = true;
        slaves.fightResultCode = won ? Won : Lost;
        slaves.relationAfterFight = applyResult(request, *opponent, won);
        // A negative relation turns a victory into `NoSuchFight`, and a repeated report gets the
        // same answer.
        if (slaves.relationAfterFight < 0) slaves.fightResultCode = NoSuchFight;
    }
    body.Int(slaves.fightResultCode);
    if (slaves.fightResultCode == Won) body.Int(slaves.relationAfterFight);
}

// A relation after the fight: the opponent can't be enslaved any more, since during the fight another lord has enslaved
// him, he has enslaved the player, or the friendship has ended.
constexpr int CannotBeCaught = -1;

static const Reply endCatchFight(1820, [](Request& request, Body& body) {
    ApplyAndWriteFightResult(request, body, SlaveFight::Catch, [](Request& request, Role& lord, bool won) -> int {
        const bool isOwnMaster = FindMaster(request.world, *request.role) == &lord;
        const bool isFriend = AreFriends(*request.role, lord.id);
        // Checks again what `CheckSlaveFight` checked before the fight. It returns before any
        // report is added, so neither side hears of a capture that didn't happen. A lost fight
        // needs no check, as it changes no ownership.
        if (won && (isOwnMaster || !isFriend || FindMaster(request.world, lord))) return CannotBeCaught;
        AddFriendReport(request.world, *request.role, won ? CatchWon : CatchLost, lord, won);
        if (won) {
            EnslaveLord(request.world, *request.role, lord, request.Text("prefabName"));
            AddTaskProgress(request, TaskKind::CatchSlave);
        }
        // The last argument is the outcome for the one who gets the report, so it is the opposite
        // of the player's.
        AddFriendReport(request.world, lord, won ? WasCaught : WasNotCaught, *request.role, !won);
        // Also returned after a defeat, but the relation is sent only after a victory.
        return WorksForMe;
    });
});

static const Reply endRescueFight(1821, [](Request& request, Body& body) {
    ApplyAndWriteFightResult(request, body, SlaveFight::Rescue, [](Request& request, Role& lord, bool won) -> int {
        // Null if the service ended during the fight. A victory is then still reported to both
        // sides, but there is nobody to release the lord.
        Role* master = FindMaster(request.world, lord);
        AddFriendReport(request.world, *request.role, won ? RescueWon : RescueLost, lord, won);
        if (won && master) ReleaseSlave(request.world, *master, lord.id, SlaveryEnd::FreedByOther);
        // A rescue is good for both sides, so `won` isn't negated here.
        AddFriendReport(request.world, lord, won ? WasRescued : WasNotRescued, *request.role, won);
        return CanBeCaught;
    });
});

static const Reply endFightBack(1822, [](Request& request, Body& body) {
    ApplyAndWriteFightResult(request, body, SlaveFight::FightBack, [](Request& request, Role& master, bool won) -> int {
        AddFriendReport(request.world, *request.role, won ? FightBackWon : FightBackLost, master, won);
        // Has no effect if the player's service ended during the fight. Otherwise the master gets
        // a mail with the gold earned until now.
        if (won) ReleaseSlave(request.world, master, request.role->id, SlaveryEnd::FreedHimself);
        AddFriendReport(request.world, master, won ? SlaveFreedHimself : SlaveHeld, *request.role, !won);
        return CanBeCaught;
    });
});

}  // namespace local_server
