// Gangs: who is in them, what he gives, and the games that he plays there: 1701 to 1728.
//
// A refused request undoes what it did to the role that asked, but not what it did to a gang: here it is paid first.
#include "replies/Gangs.h"

#include <algorithm>
#include <array>
#include <optional>
#include <set>

#include "Json.h"
#include "Lords.h"
#include "replies/Guides.h"
#include "replies/Mails.h"
#include "replies/Stamina.h"
#include "replies/Tasks.h"

namespace local_server {

namespace {

constexpr int Contribution = 2001;  // counts for the giver; the gang's shop takes it
constexpr int GangMail = 16;
constexpr int Sides = 6;

enum Position { Leader = 0, Deputy = 1, Common = 2 };
enum PartyKind { StaminaParty = 1, GoldParty = 2 };

struct Member {
    int lordId = 0;
    Position position = Common;
    int given = 0;
    int64_t seen = 0;
};

struct Application {
    int id = 0;
    int lordId = 0;
    int64_t decision = 0;  // when a leader whom nobody plays has made up his mind
};

struct Party {
    int id = 0;
    PartyKind kind{};
    int hostId = 0;
    int64_t begin = 0;
    int guests = 0;  // of those whom nobody plays
};

struct Gang {
    int id = 0;
    std::string name;
    std::string badge;
    int exp = 0;
    bool validates = true;
    int lowestLevel = 0;
    std::vector<Member> members;
    std::vector<Application> applications;
    std::vector<Party> parties;
    int bestDay = 0;  // for which the following holds
    std::string bestName;
    int bestCount = 0;          // of throws with six sixes
    int64_t nextApplicant = 0;  // who wants to join a player's gang

    Member* Find(int lordId) {
        const auto found = std::ranges::find(members, lordId, &Member::lordId);
        return found == members.end() ? nullptr : &*found;
    }
};

struct Gangs {
    std::list<Gang> all;
    std::list<Role> strangers;  // lords from far away, made when somebody looks at them
    int64_t passed = 0;         // until then everybody has lived his life
    int newcomers = 0;
};

// What a lord did today.
struct GangDay {
    bool left = false;
    bool donated = false;
    bool hosted = false;
    int games = 0;
    int changes = 0;
    int allSixes = 0;
    std::map<int, int> feasts;  // that he was a guest at, by kind
};

// --- Lords. The neighbours lead the gangs; the others come from far away, in the order of their ids.

constexpr int FirstStranger = 4001, FirstNewcomer = 8001;

const Role& LordOf(World& world, int id) {
    if (const Role* lord = FindLord(world, id)) return *lord;
    std::list<Role>& strangers = world.Of<Gangs>().strangers;
    const auto found = std::ranges::find(strangers, id, &Role::id);
    if (found != strangers.end()) return *found;
    return strangers.emplace_back(MakeLord(world, id, 12 + id * 7 % 40));
}

Role* PlayerOf(World& world, int id) {
    return IsPlayed(world, id) ? FindLord(world, id) : nullptr;
}

void Tell(World& world, int lordId, const std::string& text, std::vector<std::pair<int, int>> attachments = {}) {
    if (Role* player = PlayerOf(world, lordId)) {
        SendMail(world, *player, {.typeId = GangMail, .words = {text}, .attachments = std::move(attachments)});
    }
}

// --- Levels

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
bool IsFull(const World& world, const Gang& gang) {
    return std::ssize(gang.members) >= LevelRow(world, gang).Int("maxMember");
}

// --- The ten that there are

struct Founded {
    const char* name;
    int badge;
    int exp;
    int members;
    bool validates;
    int lowestLevel;
};
// The second is full, the third asks for a level. The fifth takes everybody, and the next gift raises it.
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
    for (const Role& lord : Neighbours(world)) neighbours.push_back(lord.id);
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
            // Whom one meets elsewhere too; the strongest lead.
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

// --- Coming and going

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

// A deputy follows a leader who leaves, or else whoever gave most. True when nobody is left.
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

// --- What happens meanwhile

int Duration(const World& world, const Party& party) {
    const Row& row = world.tables.Find("GangPartyConfig", "type", party.kind);
    return static_cast<int>(row.Float("continueTime") * 3600);
}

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

void AddNewcomer(World& world, Gang& gang) {
    const int lordId = FirstNewcomer + Everybody(world).newcomers++;
    gang.applications.push_back({.id = world.NewId(), .lordId = lordId});
}

// What a player gets for guests at his feast. He hears of gold by mail.
void ThankHost(World& world, const Party& party, int guests) {
    Role* host = PlayerOf(world, party.hostId);
    if (!host || guests <= 0) return;
    const int each = world.tables.Find("GangPartyConfig", "type", party.kind).Int("returnCount");
    if (party.kind == GoldParty) {
        Tell(world, host->id, std::to_string(guests) + "位兄弟赴了主公的金币盛宴，谢礼随信附上。",
             {{Gold, guests * each * host->level}});
    } else {
        GainStamina({.world = world, .parameters = {}, .address = {}, .role = host}, guests * each);
    }
}

// Lords whom nobody plays come to a player's feast one by one.
void Feast(World& world, Gang& gang) {
    constexpr int SecondsPerGuest = 300;
    const auto isOther = [&](const Member& one) { return !IsPlayed(world, one.lordId); };
    std::erase_if(gang.parties, [&](const Party& party) { return party.begin + Duration(world, party) < world.Now(); });
    const auto others = std::ranges::count_if(gang.members, isOther);
    for (Party& party : gang.parties) {
        if (!IsPlayed(world, party.hostId)) continue;
        const int there = static_cast<int>(std::min<int64_t>((world.Now() - party.begin) / SecondsPerGuest, others));
        ThankHost(world, party, there - party.guests);
        party.guests = std::max(party.guests, there);
    }
    // One of the two is open where there are enough to hold it.
    const bool isLived =
        std::ranges::any_of(gang.members, [&](const Member& one) { return one.position != Common && isOther(one); });
    if (!isLived || !gang.parties.empty()) return;
    const auto host = std::ranges::find_if(gang.members, isOther);
    gang.parties.push_back({.id = world.NewId(),
                            .kind = gang.id % 2 ? StaminaParty : GoldParty,
                            .hostId = host->lordId,
                            .begin = world.Now() - 1800});
}

void KeepBest(World& world, Gang& gang) {
    const auto isOther = [&](const Member& one) { return !IsPlayed(world, one.lordId); };
    if (std::exchange(gang.bestDay, world.Today()) == world.Today()) return;
    const auto lucky = std::ranges::find_if(gang.members, isOther);
    gang.bestName = lucky == gang.members.end() ? "" : LordOf(world, lucky->lordId).nickname;
    gang.bestCount = lucky != gang.members.end();
}

void Live(World& world) {
    constexpr int SecondsPerGift = 1800, MostGifts = 48;
    Gangs& gangs = Everybody(world);
    const auto gifts = std::min<int64_t>((world.Now() - gangs.passed) / SecondsPerGift, MostGifts);
    if (gifts > 0) gangs.passed = world.Now();
    for (Gang& gang : gangs.all) {
        for (int i = 0; i < gifts && gang.validates; ++i) {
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
        Feast(world, gang);
        KeepBest(world, gang);
    }
}

const DueMail gangNews([](const Request& request) { Live(request.world); });
const DailyTask gangDice(TaskKind::GangDice);
const Guide gangOpens(15);

// --- Who asks

// The gang that a request is about, if the lord who asks is in it.
struct Seat {
    Gang* gang = nullptr;
    Member* member = nullptr;

    explicit operator bool() const { return member; }
    bool Leads() const { return member && member->position == Leader; }
};
Seat SeatOf(const Request& request) {
    Live(request.world);
    Seat seat{GangOf(request.world, request.role->id)};
    if (!seat.gang) return seat;
    seat.member = seat.gang->Find(request.role->id);
    seat.member->seen = request.world.Now();
    return seat;
}

void WriteJoined(const Request& request, Body& body, int refusal) {
    const Gang* gang = GangOf(request.world, request.role->id);
    body.Int(gang ? 0 : refusal);
    if (gang) body.Int(gang->id);
}

}  // namespace

void LeaveGang(World& world, int lordId) {
    if (Gang* gang = GangOf(world, lordId)) Leave(world, *gang, lordId);
}

// --- Ways in and out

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
    constexpr size_t LongestName = 48;  // bytes
    enum { LevelTooLow = 1, TooFewDiamonds = 2, DataError = 3, InGang = 4 };
    World& world = request.world;
    const Row& rules = world.tables.Find("GangBaseConfig", "id", 1);
    const std::string name = request.Text("gangName"), badge = request.Text("logo");
    const auto refuse = [&](int reason) { body.Int(reason); };
    if (request.role->level < rules.Int("createGangUserLevel")) return refuse(LevelTooLow);
    if (GangOf(world, request.role->id)) return refuse(InGang);
    if (name.empty() || name.size() > LongestName) return refuse(DataError);
    if (std::ranges::count(Everybody(world).all, name, &Gang::name)) Refuse("已经有叫这个名字的帮派了");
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
    enum { Joined = 0, Applied = 1, LevelTooLow = 2, InGang = 3, TooMany = 4, Full = 5, DataError = 6, Again = 7 };
    World& world = request.world;
    Live(world);
    Gang* gang = FindGang(world, request.Int("gangId"));
    const int lordId = request.role->id;
    const auto answer = [&] {
        if (!gang) return DataError;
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
});

// --- Members

static const Reply gangMembers(1708, [](Request& request, Body& body) {
    World& world = request.world;
    const Seat seat = SeatOf(request);
    if (!seat) {  // the same fields, all empty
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

// What only the leader may do, and with another member.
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

// --- Applications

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

// Takes the application out of the list of the gang that may answer it; none when there is no such one any more.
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

// --- Gifts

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

// --- Dice

namespace {

int CountSixes(const std::vector<int>& numbers) {
    return static_cast<int>(std::ranges::count(numbers, Sides));
}

std::string TextOf(const std::vector<int>& numbers) {
    std::string text;
    for (const int number : numbers) text += (text.empty() ? "[" : ",") + std::to_string(number);
    return text.empty() ? "[]" : text + "]";
}

std::vector<std::pair<int, int>> DiceAwards(const Request& request) {
    const int sixes = CountSixes(request.role->Of<GangDice>().numbers);
    return ReadItems(request.world.tables.Find("DiceAwardConfig", "sixCount", sixes).Text("awards"));
}

void WriteAwards(Body& body, const std::vector<std::pair<int, int>>& awards) {
    body.List(awards, [&](const auto& award) { body.Int(award.first).Int(award.second); });
}

enum DiceState { NoGame = 0, GameOpen = 1, NoGamesLeft = 2, LeftToday = 3, NoGang = 4 };
DiceState StateOfDice(const Request& request, const Seat& seat) {
    const GangDay& today = request.Daily<GangDay>();
    if (!seat) return NoGang;
    if (!request.role->Of<GangDice>().numbers.empty()) return GameOpen;
    if (today.left) return LeftToday;
    return today.games < LevelRow(request.world, *seat.gang).Int("diceTimes") ? NoGame : NoGamesLeft;
}

// The first of a day are free; what the others cost goes by all of them.
int PriceOfChange(const Request& request, const Seat& seat) {
    const int changes = request.Daily<GangDay>().changes;
    if (changes < LevelRow(request.world, *seat.gang).Int("diceChangeTimes")) return 0;
    const Table& prices = request.world.tables.Get("DiceChangeThrowConfig", "times");
    const auto price = prices.find(changes);
    return (price == prices.end() ? std::prev(prices.end()) : price)->second.Int("diamondCost");
}

}  // namespace

static const Reply diceInfo(1722, [](Request& request, Body& body) {
    const Seat seat = SeatOf(request);
    const DiceState state = StateOfDice(request, seat);
    body.Int(state);
    if (state == NoGang) return;
    const GangDay& today = request.Daily<GangDay>();
    body.Byte(seat.gang->bestCount > 0).Text(seat.gang->bestName).Int(seat.gang->bestCount);
    body.Int(today.games).Int(today.changes).Int(LevelOf(request.world, *seat.gang));
    if (state != GameOpen) return;
    body.Text(TextOf(request.role->Of<GangDice>().numbers));
    WriteAwards(body, DiceAwards(request));
});

static const Reply throwDice(1723, [](Request& request, Body& body) {
    const Seat seat = SeatOf(request);
    const DiceState state = StateOfDice(request, seat);
    body.Int(state);
    if (state != NoGame) return;
    std::vector<int>& numbers = request.role->Of<GangDice>().numbers;
    for (int i = 0; i < 6; ++i) numbers.push_back(1 + static_cast<int>(request.world.random() % Sides));
    ++request.Daily<GangDay>().games;
    CountTask(request, TaskKind::GangDice);
    body.Text(TextOf(numbers));
    WriteAwards(body, DiceAwards(request));
});

// The sixes are kept and lie first from now on.
static const Reply throwOthersAgain(1724, [](Request& request, Body& body) {
    enum { Done = 0, NoGame = 1, TooFewDiamonds = 2, LeftToday = 3, AllSixes = 4, DataError = 5 };
    const Seat seat = SeatOf(request);
    std::vector<int>& numbers = request.role->Of<GangDice>().numbers;
    const int sixes = CountSixes(numbers), price = seat ? PriceOfChange(request, seat) : 0;
    const auto answer = [&] {
        if (!seat) return DataError;
        if (numbers.empty()) return NoGame;
        if (sixes == std::ssize(numbers)) return AllSixes;
        return request.role->Count(Diamond) < price ? TooFewDiamonds : Done;
    }();
    body.Int(answer);
    if (answer != Done) return;
    request.role->Pay(Diamond, price);
    ++request.Daily<GangDay>().changes;
    std::vector<int> fallen;
    for (auto i = sixes; i < std::ssize(numbers); ++i) {
        fallen.push_back(1 + static_cast<int>(request.world.random() % Sides));
    }
    numbers.assign(static_cast<size_t>(sixes), Sides);
    numbers.insert(numbers.end(), fallen.begin(), fallen.end());
    body.Text(TextOf(fallen)).Text(TextOf(numbers)).Int(price);
    WriteAwards(body, DiceAwards(request));
});

static const Reply takeDiceAward(1725, [](Request& request, Body& body) {
    enum { Done = 0, NoGame = 1, DataError = 2 };
    const Seat seat = SeatOf(request);
    GangDice& dice = request.role->Of<GangDice>();
    body.Int(!seat ? DataError : dice.numbers.empty() ? NoGame : Done);
    if (!seat || dice.numbers.empty()) return;
    const auto awards = DiceAwards(request);
    for (const auto& [item, count] : awards) {
        if (item == Contribution) {
            seat.member->given += count;
        } else {
            request.role->Gain(item, count);
        }
    }
    if (CountSixes(dice.numbers) == std::ssize(dice.numbers)) {
        const int count = ++request.Daily<GangDay>().allSixes;
        if (count > seat.gang->bestCount) seat.gang->bestName = request.role->nickname, seat.gang->bestCount = count;
    }
    dice.numbers.clear();
    WriteAwards(body, awards);
});

// --- Feasts

namespace {

// Stamina is what the table says, gold grows with the lord.
void GiveAtFeast(const Request& request, Body& body, PartyKind kind, const char* column) {
    const int count = request.world.tables.Find("GangPartyConfig", "type", kind).Int(column);
    if (kind == StaminaParty) {
        GainStamina(request, count);
        body.Int(count).Int(CountStamina(request));
    } else {
        const Change gold = request.role->Gain(Gold, count * request.role->level);
        body.Int(gold.changed).Int(gold.count);
    }
}

}  // namespace

static const Reply feasts(1726, [](Request& request, Body& body) {
    enum { Done = 0, LeftToday = 1, DataError = 2 };
    const Seat seat = SeatOf(request);
    const int answer = !seat ? DataError : request.Daily<GangDay>().left ? LeftToday : Done;
    body.Int(answer);
    if (answer != Done) return;
    body.List(std::array{StaminaParty, GoldParty}, [&](PartyKind kind) {
        const auto party = std::ranges::find(seat.gang->parties, kind, &Party::kind);
        const bool isOpen = party != seat.gang->parties.end();
        body.Int(isOpen);
        if (isOpen) {
            body.Int(party->hostId).Int(request.world.Now() - party->begin);
            body.Text(LordOf(request.world, party->hostId).nickname).Int(party->id);
        }
        body.Int(kind);
    });
});

static const Reply openFeast(1727, [](Request& request, Body& body) {
    enum { Done = 0, Open = 1, Again = 2, LeftToday = 3, TooFewDiamonds = 4, DataError = 5 };
    const Seat seat = SeatOf(request);
    const Row& feast = request.world.tables.Find("GangPartyConfig", "type", request.Int("type"));
    const auto kind = static_cast<PartyKind>(request.Int("type"));
    GangDay& today = request.Daily<GangDay>();
    const auto answer = [&] {
        if (!seat || feast.cells.empty()) return DataError;
        if (today.left) return LeftToday;
        if (std::ranges::count(seat.gang->parties, kind, &Party::kind)) return Open;
        if (today.hosted) return Again;
        return request.role->Count(Diamond) < feast.Int("diamondCost") ? TooFewDiamonds : Done;
    }();
    body.Int(answer);
    if (answer != Done) return;
    const Change paid = request.role->Pay(Diamond, feast.Int("diamondCost"));
    today.hosted = true;
    seat.gang->parties.push_back(
        {.id = request.world.NewId(), .kind = kind, .hostId = request.role->id, .begin = request.world.Now()});
    body.Int(feast.Int("diamondCost")).Int(paid.count);
    GiveAtFeast(request, body, kind, "openGainCount");
});

static const Reply joinFeast(1728, [](Request& request, Body& body) {
    enum { Done = 0, Over = 1, Again = 2, LeftToday = 3, Own = 4, DataError = 5 };
    const Seat seat = SeatOf(request);
    GangDay& today = request.Daily<GangDay>();
    std::vector<Party> none;
    std::vector<Party>& parties = seat ? seat.gang->parties : none;
    const auto party = std::ranges::find(parties, request.Int("partyId"), &Party::id);
    const auto answer = [&] {
        if (!seat) return DataError;
        if (party == parties.end()) return Over;
        if (today.left) return LeftToday;
        if (party->hostId == request.role->id) return Own;
        const int times = request.world.tables.Find("GangPartyConfig", "type", party->kind).Int("times");
        return today.feasts[party->kind] < times ? Done : Again;
    }();
    body.Int(answer);
    if (answer != Done) return;
    ++today.feasts[party->kind];
    ThankHost(request.world, *party, 1);
    GiveAtFeast(request, body, party->kind, "joinGainCount");
});

}  // namespace local_server
