// Requests 1701 to 1721: gangs, their members and donations.
//
// A refused request restores the role, but not the gang: check and take the price before changing a gang.
#include "replies/Gangs.h"

#include <list>
#include <optional>

#include "Json.h"
#include "Lords.h"
#include "NameRules.h"
#include "replies/Guides.h"
#include "replies/Mails.h"

namespace local_server {

namespace {

using enum Member::Position;

constexpr int GangMail = 16;

struct Gangs {
    std::list<Gang> all;
    int64_t passed = 0;  // time until which the gangs were simulated
    int newcomers = 0;
};

// The lowest ids of NPC lords who exist only as gang members: "strangers" belong to a gang from the start, "newcomers"
// join or apply later.
constexpr int FirstStranger = 4001, FirstNewcomer = 8001;

// --- Limits that depend on a gang's level

bool IsFull(const World& world, const Gang& gang) {
    return std::ssize(gang.members) >= LevelRow(world, gang).Int("maxMember");
}

// --- The ten initial gangs

struct Founded {
    const char* name;
    int badge;
    int exp;
    int members;
    bool validates;
    int lowestLevel;
};
// The gangs cover several cases: the second one is full, the third one requires a level, and the fifth one accepts
// everybody and is one donation short of its next level.
constexpr Founded First[] = {{"桃园结义", 1, 21480, 46, true, 0},  {"铁马冰河", 2, 15800, 50, true, 0},
                             {"杏林春满", 3, 12200, 28, true, 50}, {"斩将台", 4, 8600, 31, true, 0},
                             {"大汉天下", 1, 4290, 12, false, 0},  {"江东子弟", 3, 4600, 24, true, 0},
                             {"西凉铁骑", 4, 2500, 18, true, 0},   {"卧龙书院", 2, 1100, 15, true, 0},
                             {"水镜山庄", 3, 700, 11, true, 0},    {"丹阳义从", 1, 240, 10, true, 0}};

Gangs& Everybody(World& world) {
    Gangs& gangs = world.Of<Gangs>();
    if (!gangs.all.empty() || gangs.passed > 0) return gangs;
    gangs.passed = world.Now();
    std::vector<int> neighbours;
    for (const Role& lord : NpcLords(world)) neighbours.push_back(lord.id);
    int stranger = FirstStranger;
    for (size_t i = 0; i < std::size(First); ++i) {
        const Founded& row = First[i];
        Gang& gang = gangs.all.emplace_back();
        gang.id = world.NewId();
        gang.name = row.name;
        gang.badge = "badge" + std::to_string(row.badge);
        gang.exp = row.exp;
        gang.validates = row.validates;
        gang.lowestLevel = row.lowestLevel;
        for (int k = 0; k < row.members; ++k) {
            // The first members are NPC lords of this world; the strongest of them are the leaders.
            const size_t place = neighbours.size() - 1 - i - static_cast<size_t>(k) * std::size(First);
            Member& member = gang.members.emplace_back();
            member.lordId = place < neighbours.size() ? neighbours[place] : stranger++;
            member.position = k == 0 ? Leader : k <= 2 ? Deputy : Common;
            member.given = row.exp * 2 / (row.members + 6 * k) / 10 * 10;
            member.seen = gangs.passed - static_cast<int64_t>(k) * k * 86400 / 40;
        }
    }
    return gangs;
}

Gang* GangOf(World& world, int lordId) {
    for (Gang& gang : Everybody(world).all) {
        if (gang.Find(lordId)) return &gang;
    }
    return nullptr;
}
Gang* FindGang(World& world, int id) {
    std::list<Gang>& all = Everybody(world).all;
    const auto found = std::ranges::find(all, id, &Gang::id);
    return found == all.end() ? nullptr : &*found;
}

// --- Joining and leaving

void ForgetApplications(World& world, int lordId) {
    for (Gang& gang : Everybody(world).all) {
        std::erase_if(gang.applications, [&](const Application& one) { return one.lordId == lordId; });
    }
}

void Join(World& world, Gang& gang, int lordId) {
    ForgetApplications(world, lordId);
    gang.members.push_back({.lordId = lordId, .seen = world.Now()});
}

void End(World& world, const Gang& gang) {
    Everybody(world).all.remove_if([&](const Gang& one) { return &one == &gang; });
}

// Removes a member. If he was the leader, a deputy or else the largest donor becomes the new leader. Returns true if
// the gang has no members left.
bool Leave(World& world, Gang& gang, int lordId) {
    const bool wasLeader = gang.Find(lordId)->position == Leader;
    std::erase_if(gang.members, [&](const Member& member) { return member.lordId == lordId; });
    if (Role* player = PlayerOf(world, lordId)) player->Of<GangDice>() = {};
    if (gang.members.empty()) {
        End(world, gang);
        return true;
    }
    if (wasLeader) {
        const auto next = std::ranges::min_element(
            gang.members, {}, [](const Member& member) { return std::pair(member.position, -member.given); });
        next->position = Leader;
        Tell(world, next->lordId, "帮主离开了" + gang.name + "，众兄弟推举主公接任帮主。");
    }
    return false;
}

// --- Simulation of NPC members

void Decide(World& world, Gang& gang) {
    const int leader = std::ranges::find(gang.members, Leader, &Member::position)->lordId;
    if (IsPlayed(world, leader)) return;
    const std::vector<Application> waiting = gang.applications;
    for (const Application& one : waiting) {
        if (one.decision > world.Now()) continue;
        std::erase_if(gang.applications, [&](const Application& other) { return other.id == one.id; });
        const bool isWelcome = !IsFull(world, gang) && LordOf(world, one.lordId).level >= 2 * LevelOf(world, gang);
        if (isWelcome) Join(world, gang, one.lordId);
        Tell(world, one.lordId, gang.name + (isWelcome ? "同意了主公的入帮申请。" : "婉拒了主公的入帮申请。"));
    }
}

// Depending on the gang's rule, a new NPC lord joins, applies or stays away.
void AddNewcomer(World& world, Gang& gang) {
    const int lordId = FirstNewcomer + Everybody(world).newcomers++;
    if (gang.validates) {
        if (LordOf(world, lordId).level < gang.lowestLevel) return;
        gang.applications.push_back({.id = world.NewId(), .lordId = lordId});
    } else if (!IsFull(world, gang)) {
        Join(world, gang, lordId);
    }
}

void Live(World& world) {
    constexpr int SecondsPerGift = 1800, MostGifts = 48;
    Gangs& gangs = Everybody(world);
    const auto gifts = std::min<int64_t>((world.Now() - gangs.passed) / SecondsPerGift, MostGifts);
    if (gifts > 0) gangs.passed = world.Now();
    for (Gang& gang : gangs.all) {
        for (int i = 0; i < gifts; ++i) {
            Member& giver = gang.members[world.random() % gang.members.size()];
            if (IsPlayed(world, giver.lordId)) continue;
            constexpr int Worth[] = {10, 10, 10, 60, 60, 260};
            const int worth = Worth[world.random() % std::size(Worth)];
            giver.given += worth;
            giver.seen = world.Now();
            gang.exp += worth;
        }
        if (gang.nextApplicant > 0 && gang.nextApplicant < world.Now() && gang.applications.size() < 6) {
            AddNewcomer(world, gang);
            gang.nextApplicant = world.Now() + 600;
        }
        Decide(world, gang);
        HoldFeasts(world, gang);
        KeepBest(world, gang);
    }
}

const DueMail gangNews([](const Request& request) { Live(request.world); });
const Guide gangOpens(15);

// --- Replies about a role's own gang

void WriteJoined(const Request& request, Body& body, int refusal) {
    const Gang* gang = GangOf(request.world, request.role->id);
    body.Int(gang ? 0 : refusal);
    if (gang) body.Int(gang->id);
}

}  // namespace

Role* PlayerOf(World& world, int id) {
    return IsPlayed(world, id) ? FindLord(world, id) : nullptr;
}

void Tell(World& world, int lordId, const std::string& text, std::vector<std::pair<int, int>> attachments) {
    if (Role* player = PlayerOf(world, lordId)) {
        SendMail(world, *player, {.typeId = GangMail, .words = {text}, .attachments = std::move(attachments)});
    }
}

const Row& LevelRow(const World& world, const Gang& gang) {
    const Table& levels = world.tables.Get("GangConfig", "level");
    const Row* row = &levels.begin()->second;
    for (const auto& [level, next] : levels) {
        if (next.Int("exp") <= gang.exp) row = &next;
    }
    return *row;
}
int LevelOf(const World& world, const Gang& gang) {
    return LevelRow(world, gang).Int("level");
}

Seat SeatOf(const Request& request) {
    Live(request.world);
    Seat seat{GangOf(request.world, request.role->id)};
    if (!seat.gang) return seat;
    seat.member = seat.gang->Find(request.role->id);
    seat.member->seen = request.world.Now();
    return seat;
}

std::vector<std::string> GangNames(World& world) {
    std::vector<std::string> names;
    for (const Founded& gang : First)
        names.push_back(gang.name);  // names of the initial gangs, which may not have been created yet
    for (const Gang& gang : world.Of<Gangs>().all) names.push_back(gang.name);
    return names;
}

void LeaveGang(World& world, int lordId) {
    if (Gang* gang = GangOf(world, lordId)) Leave(world, *gang, lordId);
}

// --- Requests: list of gangs, joining and leaving

static const Reply myGang(1701, [](Request& request, Body& body) {
    Live(request.world);
    WriteJoined(request, body, 1);
});

static const Reply gangList(1702, [](Request& request, Body& body) {
    Live(request.world);
    std::vector<const Gang*> gangs;
    for (const Gang& gang : Everybody(request.world).all) gangs.push_back(&gang);
    std::ranges::stable_sort(gangs, std::greater(), &Gang::exp);
    body.List(gangs, [&](const Gang* gang) {
        const int leader = std::ranges::find(gang->members, Leader, &Member::position)->lordId;
        const bool hasApplied = std::ranges::count(gang->applications, request.role->id, &Application::lordId) != 0;
        body.Int(gang->id).Text(gang->badge).Text(gang->name).Int(LevelOf(request.world, *gang));
        body.Text(LordOf(request.world, leader).nickname).Int(gang->members.size()).Int(gang->exp).Int(hasApplied);
    });
});

static const Reply foundGang(1703, [](Request& request, Body& body) {
    constexpr size_t LongestName = 48;  // in bytes
    enum { LevelTooLow = 1, TooFewDiamonds = 2, DataError = 3, InGang = 4 };
    World& world = request.world;
    const Row& rules = world.tables.Find("GangBaseConfig", "id", 1);
    const std::string name = request.Text("gangName"), badge = request.Text("logo");
    const auto refuse = [&](int reason) { body.Int(reason); };
    if (request.role->level < rules.Int("createGangUserLevel")) return refuse(LevelTooLow);
    if (GangOf(world, request.role->id)) return refuse(InGang);
    if (Trimmed(name).empty() || name.size() > LongestName) return refuse(DataError);
    CheckName(name);
    if (IsNameTaken(world, name)) Refuse("这个名字已经有人用了");
    if (request.role->Count(Diamond) < rules.Int("createGangCost")) return refuse(TooFewDiamonds);
    request.role->Pay(Diamond, rules.Int("createGangCost"));
    Gang& gang = Everybody(world).all.emplace_back();
    gang.id = world.NewId();
    gang.name = name;
    gang.badge = badge;
    Join(world, gang, request.role->id);
    gang.members.front().position = Leader;
    for (int i = 0; i < 3; ++i) AddNewcomer(world, gang);
    gang.nextApplicant = world.Now() + 600;
    body.Int(0).Int(gang.id);
});

static const Reply joinGang(1705, [](Request& request, Body& body) {
    constexpr int MostApplications = 3, LongestThought = 60;
    enum { Joined = 0, Applied = 1, LevelTooLow = 2, InGang = 3, TooMany = 4, Full = 5, Again = 7 };
    World& world = request.world;
    Live(world);
    Gang* gang = FindGang(world, request.Int("gangId"));
    if (!gang) Refuse("这个帮派已经解散了");
    const int lordId = request.role->id;
    const auto answer = [&] {
        if (GangOf(world, lordId)) return InGang;
        if (IsFull(world, *gang)) return Full;
        if (!gang->validates) return Joined;
        if (request.role->level < gang->lowestLevel) return LevelTooLow;
        int applications = 0;
        for (const Gang& other : Everybody(world).all) {
            const bool hasApplied = std::ranges::count(other.applications, lordId, &Application::lordId) != 0;
            if (hasApplied && &other == gang) return Again;
            applications += hasApplied;
        }
        return applications < MostApplications ? Applied : TooMany;
    }();
    if (answer == Joined) Join(world, *gang, lordId);
    if (answer == Applied) {
        const int64_t decision =
            world.Now() + LongestThought / 2 + static_cast<int>(world.random() % (LongestThought / 2));
        gang->applications.push_back({world.NewId(), lordId, decision});
    }
    body.Int(answer);
});

static const Reply quickJoin(1706, [](Request& request, Body& body) {
    World& world = request.world;
    Live(world);
    if (!GangOf(world, request.role->id)) {
        for (Gang& gang : Everybody(world).all) {
            if (gang.validates || IsFull(world, gang)) continue;
            Join(world, gang, request.role->id);
            break;
        }
    }
    WriteJoined(request, body, 1);
});

static const Reply cancelApplication(1707, [](Request& request, Body& body) {
    Gang* gang = FindGang(request.world, request.Int("gangId"));
    const auto isHis = [&](const Application& one) { return one.lordId == request.role->id; };
    body.Int(gang && std::erase_if(gang->applications, isHis) ? 0 : 1);
});

static const Reply leaveGang(1717, [](Request& request, Body& body) {
    enum { Left = 0, Ended = 1, DataError = 2 };
    const Seat seat = SeatOf(request);
    if (!seat) {
        body.Int(DataError);
        return;
    }
    request.Daily<GangDay>().left = true;
    body.Int(Leave(request.world, *seat.gang, request.role->id) ? Ended : Left);
});

static const Reply dissolveGang(1718, [](Request& request, Body& body) {
    enum { Done = 0, NoRight = 1, DataError = 2 };
    const Seat seat = SeatOf(request);
    body.Int(!seat ? DataError : seat.Leads() ? Done : NoRight);
    if (!seat.Leads()) return;
    for (const Member& member : seat.gang->members) {
        if (member.lordId != request.role->id) Tell(request.world, member.lordId, seat.gang->name + "已经解散。");
    }
    End(request.world, *seat.gang);
    request.role->Of<GangDice>() = {};
    request.Daily<GangDay>().left = true;
});

// --- Requests about members

static const Reply gangMembers(1708, [](Request& request, Body& body) {
    World& world = request.world;
    const Seat seat = SeatOf(request);
    if (!seat) {  // a role without a gang gets the same fields, but empty
        body.Int(1).Text("").Text("").Int(0).Text("").Text("").Int(0).Int(0).Int(Common).Int(0);
        return;
    }
    const Gang& gang = *seat.gang;
    const Role& leader = LordOf(world, std::ranges::find(gang.members, Leader, &Member::position)->lordId);
    body.Int(0).Text(gang.badge).Text(gang.name).Int(leader.id).Text(leader.nickname).Text("");
    body.Int(LevelOf(world, gang)).Int(gang.exp).Int(seat.member->position);
    body.List(gang.members, [&](const Member& member) {
        const Role& lord = LordOf(world, member.lordId);
        body.Int(lord.id).Text(lord.icon).Text(lord.nickname).Int(lord.level).Int(member.position);
        body.Int((world.Now() - member.seen) / 86400).Int(member.given);
    });
});

// Handles a request of the gang's leader to change another member.
template <class Do>
static void Lead(Request& request, Body& body, const char* key, Do change) {
    enum { Done = 0, NoRight = 1, DataError = 2 };
    const Seat seat = SeatOf(request);
    Member* other = seat ? seat.gang->Find(request.Int(key)) : nullptr;
    if (seat && !seat.Leads()) {
        body.Int(NoRight);
    } else if (!other || other == seat.member) {
        body.Int(DataError);
    } else {
        change(seat, *other);
        body.Int(Done);
    }
}

static const Reply handOver(1713, [](Request& request, Body& body) {
    Lead(request, body, "newMgrId", [](const Seat& seat, Member& other) {
        seat.member->position = Common;
        other.position = Leader;
    });
});

static const Reply throwOut(1714, [](Request& request, Body& body) {
    Lead(request, body, "memberId", [&](const Seat& seat, const Member& other) {
        const int lordId = other.lordId;
        Leave(request.world, *seat.gang, lordId);
        Tell(request.world, lordId, "主公已被请出" + seat.gang->name + "。");
    });
});

static const Reply appointDeputy(1715, [](Request& request, Body& body) {
    enum { Done = 0, NoRight = 1, Enough = 2, DataError = 3 };
    const Seat seat = SeatOf(request);
    Member* other = seat ? seat.gang->Find(request.Int("deputyMgrId")) : nullptr;
    const int most = request.world.tables.Find("GangBaseConfig", "id", 1).Int("deputyMgrCount");
    const auto answer = [&] {
        if (seat && !seat.Leads()) return NoRight;
        if (!other || other->position != Common) return DataError;
        return std::ranges::count(seat.gang->members, Deputy, &Member::position) < most ? Done : Enough;
    }();
    if (answer == Done) other->position = Deputy;
    body.Int(answer);
});

static const Reply dismissDeputy(1716, [](Request& request, Body& body) {
    Lead(request, body, "deputyMgrId", [](const Seat&, Member& other) { other.position = Common; });
});

static const Reply changeBadge(1712, [](Request& request, Body& body) {
    enum { Done = 0, NoRight = 1, Same = 2, DataError = 3 };
    const Seat seat = SeatOf(request);
    const std::string badge = request.Text("newBadgeIcon");
    const int answer = !seat                             ? DataError
                       : seat.member->position == Common ? NoRight
                       : seat.gang->badge == badge       ? Same
                                                         : Done;
    if (answer == Done) seat.gang->badge = badge;
    body.Int(answer);
});

// --- Requests about applications

static const Reply gangApplications(1709, [](Request& request, Body& body) {
    const Seat seat = SeatOf(request);
    if (!seat) {
        body.Int(0).Int(0).Int(0);
        return;
    }
    body.Int(seat.gang->validates).Int(seat.gang->lowestLevel);
    body.List(seat.gang->applications, [&](const Application& one) {
        const Role& lord = LordOf(request.world, one.lordId);
        body.Int(one.id).Int(lord.id).Text(lord.icon).Text(lord.nickname).Int(lord.level);
    });
});

// Removes an application from the gang's list and returns it. Returns nullopt if it doesn't exist any more, or if the
// player is neither leader nor deputy of a gang.
static std::optional<Application> TakeApplication(const Request& request, const Seat& seat) {
    if (!seat || seat.member->position == Common) return {};
    std::vector<Application>& all = seat.gang->applications;
    const auto found = std::ranges::find(all, request.Int("id"), &Application::id);
    if (found == all.end()) return {};
    const Application application = *found;
    all.erase(found);
    return application;
}

static const Reply acceptApplication(1710, [](Request& request, Body& body) {
    enum { Done = 0, Full = 1, DataError = 2 };
    const Seat seat = SeatOf(request);
    if (seat && IsFull(request.world, *seat.gang)) {
        body.Int(Full);
        return;
    }
    const auto application = TakeApplication(request, seat);
    body.Int(application ? Done : DataError);
    if (!application) return;
    Join(request.world, *seat.gang, application->lordId);
    Tell(request.world, application->lordId, seat.gang->name + "同意了主公的入帮申请。");
});

static const Reply refuseApplication(1711, [](Request& request, Body& body) {
    const Seat seat = SeatOf(request);
    const auto application = TakeApplication(request, seat);
    body.Int(!application);
    if (application) Tell(request.world, application->lordId, seat.gang->name + "婉拒了主公的入帮申请。");
});

static const Reply setJoinRule(1719, [](Request& request, Body& body) {
    enum { Done = 0, NoRight = 1, DataError = 2 };
    const Seat seat = SeatOf(request);
    body.Int(!seat ? DataError : seat.Leads() ? Done : NoRight);
    if (!seat.Leads()) return;
    seat.gang->validates = request.Int("newJoinLimtType") == 1;
    seat.gang->lowestLevel = seat.gang->validates ? request.Int("newLvLimit") : 0;
});

// --- Requests about donations

static const Reply donationInfo(1720, [](Request& request, Body& body) {
    constexpr int DataError = 2;
    body.Int(SeatOf(request) ? request.Daily<GangDay>().donated : DataError);
});

static const Reply donate(1721, [](Request& request, Body& body) {
    enum { Done = 0, Again = 1, TooLittleGold = 2, TooFewDiamonds = 3, LeftToday = 4, DataError = 5 };
    const Seat seat = SeatOf(request);
    const Row& gift = request.world.tables.Find("GangDonateConfig", "level", request.Int("level"));
    const int currency = gift.Int("consumeType"), price = gift.Int("consumeCount");
    GangDay& today = request.Daily<GangDay>();
    const auto answer = [&] {
        if (!seat || gift.cells.empty()) return DataError;
        if (today.left) return LeftToday;
        if (today.donated) return Again;
        if (request.role->Count(currency) >= price) return Done;
        return currency == Gold ? TooLittleGold : TooFewDiamonds;
    }();
    body.Int(answer);
    if (answer != Done) return;
    request.role->Pay(currency, price);
    today.donated = true;
    for (const auto& [item, count] : ReadItems(gift.Text("awards"))) {
        request.role->Gain(item, count);
        if (item != Contribution) continue;
        seat.member->given += count;
        seat.gang->exp += count;
    }
    body.Int(seat.member->given).Int(seat.gang->exp).Int(seat.gang->exp).Int(LevelOf(request.world, *seat.gang));
});

}  // namespace local_server
