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

// Keeps all gangs of the world in one GangList, which GetGangs fills on first use, and answers the
// requests about them. SimulateGangs brings the gangs up to the present: NPC donations, absent
// leaders, newcomers, decisions on applications, feasts and the dice record. A request usually
// finds the player's gang and member entry with FindMembership, works out a result code, writes it
// and then makes the change. Lords enter through AddGangMember and leave through RemoveGangMember,
// which keep two rules: a lord is in one gang at most, and a gang with members has a leader.
constexpr int GangMailType = 16;
constexpr int64_t SecondsPerDay = 86400;

struct GangList {
    // A list, not a vector: pointers and references to a gang stay valid while other gangs are
    // added or removed.
    std::list<Gang> gangs;
    int64_t simulatedUntil = 0;  // time until which the gangs were simulated
    // Gives the next newcomer his id. It never goes down, so an id isn't used twice.
    int createdNpcNewcomers = 0;
};

// The lowest ids of NPC lords who exist only as gang members: "strangers" belong to a gang from the start, "newcomers"
// join or apply later.
constexpr int FirstInitialMemberId = 4001, FirstNewcomerId = 8001;

// --- Limits that depend on a gang's level

bool IsGangFull(const World& world, const Gang& gang) {
    // The limit follows from the gang's experience, so a donation can make room for new members.
    return std::ssize(gang.members) >= GangLevelRow(world, gang).Int("maxMember");
}

// --- The ten initial gangs

struct InitialGang {
    const char* name;
    int badge;
    int exp;
    int memberCount;
    bool requiresApproval;
    // Checked only in gangs that require approval; 0 means no limit.
    int minLevel;
};
// The gangs cover several cases: the second one is full, the third one requires a level, and the fifth one accepts
// everybody and is one donation short of its next level.
constexpr InitialGang InitialGangs[] = {{"桃园结义", 1, 21480, 46, true, 0},  {"铁马冰河", 2, 15800, 50, true, 0},
                                        {"杏林春满", 3, 12200, 28, true, 50}, {"斩将台", 4, 8600, 31, true, 0},
                                        {"大汉天下", 1, 4290, 12, false, 0},  {"江东子弟", 3, 4600, 24, true, 0},
                                        {"西凉铁骑", 4, 2500, 18, true, 0},   {"卧龙书院", 2, 1100, 15, true, 0},
                                        {"水镜山庄", 3, 700, 11, true, 0},    {"丹阳义从", 1, 240, 10, true, 0}};

GangList& GetGangs(World& world) {
    GangList& gangs = world.Of<GangList>();
    // The time is tested as well as the list: if all gangs have been dissolved, the list is empty,
    // but the initial gangs mustn't come back.
    if (!gangs.gangs.empty() || gangs.simulatedUntil > 0) return gangs;
    gangs.simulatedUntil = world.Now();
    std::vector<int> npcLordIds;
    for (const Role& lord : NpcLords(world)) npcLordIds.push_back(lord.id);
    int nextMemberId = FirstInitialMemberId;
    for (size_t i = 0; i < std::size(InitialGangs); ++i) {
        const InitialGang& row = InitialGangs[i];
        Gang& gang = gangs.gangs.emplace_back();
        gang.id = world.NewId();
        gang.name = row.name;
        gang.badge = "badge" + std::to_string(row.badge);
        gang.exp = row.exp;
        gang.requiresApproval = row.requiresApproval;
        gang.minLevel = row.minLevel;
        for (int k = 0; k < row.memberCount; ++k) {
            // The first members are NPC lords of this world; the strongest of them are the leaders.
            const size_t npcLordIndex = npcLordIds.size() - 1 - i - static_cast<size_t>(k) * std::size(InitialGangs);
            Member& member = gang.members.emplace_back();
            // The index runs backwards through the NPC lords in steps of ten, one for each gang:
            // with 100 lords, the first gang gets indexes 99, 89, 79 and the second one 98, 88,
            // 78. When the lords run out, the unsigned subtraction wraps to a huge number, the
            // comparison fails and the next stranger's id is taken.
            member.lordId = npcLordIndex < npcLordIds.size() ? npcLordIds[npcLordIndex] : nextMemberId++;
            member.position = k == 0 ? Leader : k <= 2 ? Deputy : Common;
            // Falls with the position in the list and is rounded down to tens. In the first gang,
            // 42960 / 46 gives 933 and so 930 for the leader, and 42960 / 52 gives 826 and so 820
            // for the first deputy.
            member.contribution = row.exp * 2 / (row.memberCount + 6 * k) / 10 * 10;
            // The absence grows with the square of the position, by 2160 seconds times k * k: none
            // for the leader, two and a half days for k = 10.
            member.lastActiveTime = gangs.simulatedUntil - k * k * SecondsPerDay / 40;
        }
    }
    return gangs;
}

Gang* FindGangOfLord(World& world, int lordId) {
    for (Gang& gang : GetGangs(world).gangs) {
        if (gang.Find(lordId)) return &gang;
    }
    return nullptr;
}
Gang* FindGang(World& world, int id) {
    std::list<Gang>& all = GetGangs(world).gangs;
    const auto found = std::ranges::find(all, id, &Gang::id);
    return found == all.end() ? nullptr : &*found;
}

// --- Joining and leaving

void RemoveApplications(World& world, int lordId) {
    // Goes through all gangs, not just the one he joins. An application left behind could be
    // accepted later and put the lord into a second gang.
    for (Gang& gang : GetGangs(world).gangs) {
        std::erase_if(gang.applications, [&](const Application& application) { return application.lordId == lordId; });
    }
}

// Checks neither for room nor for another membership; that is up to the caller. The new entry can
// move the member list in memory, so pointers to members of this gang must be fetched again
// afterwards.
void AddGangMember(World& world, Gang& gang, int lordId) {
    RemoveApplications(world, lordId);
    gang.members.push_back({.lordId = lordId, .lastActiveTime = world.Now()});
}

// The mails come first because they need the gang's name and applications. The reference passed in
// is dead when this returns.
void RemoveGang(World& world, const Gang& gang) {
    for (const Application& application : gang.applications)
        SendGangMail(world, application.lordId, gang.name + "已经解散，主公的入帮申请不再有效。");
    GetGangs(world).gangs.remove_if([&](const Gang& candidate) { return &candidate == &gang; });
}

// True for a player who has logged in during the last days, false for NPC lords.
bool StillPlays(const World& world, const Member& member) {
    const int maxDays = world.tables.Find("GangBaseConfig", "id", 1).Int("autoTransferDays");
    // A player whose absence has reached the full number of days no longer counts.
    return IsPlayer(world, member.lordId) && world.Now() - member.lastActiveTime < maxDays * SecondsPerDay;
}

// The member who succeeds the leader: one who still plays, then a deputy, then the largest donor.
Member& FindSuccessor(const World& world, Gang& gang) {
    // The smallest tuple wins, and false sorts before true, so a common member who still plays
    // comes before an NPC deputy. The second element relies on Deputy having a lower value than
    // Common, and the minus sign puts the largest contribution first. The gang must have a member.
    return *std::ranges::min_element(gang.members, {}, [&](const Member& member) {
        return std::tuple(!StillPlays(world, member), member.position, -member.contribution);
    });
}

// Otherwise a gang whose leader has stopped playing couldn't accept or expel anybody.
void ReplaceAbsentLeader(World& world, Gang& gang) {
    Member& leader = *std::ranges::find(gang.members, Leader, &Member::position);
    // NPC leaders stay in office however long they have been inactive.
    if (!IsPlayer(world, leader.lordId) || StillPlays(world, leader)) return;
    Member& successor = FindSuccessor(world, gang);
    // If the best candidate doesn't play any more, nobody does, and the old leader stays. This
    // also covers the case that the leader himself is found.
    if (!StillPlays(world, successor)) return;
    leader.position = Common;
    successor.position = Leader;
    SendGangMail(world, leader.lordId, "主公久未回帮，" + gang.name + "的众兄弟已另推帮主。");
    SendGangMail(world, successor.lordId, "帮主久未回帮，" + gang.name + "的众兄弟推举主公接任帮主。");
}

// Removes a member. If he was the leader, another one becomes the new leader. Returns true if the gang has no members
// left.
bool RemoveGangMember(World& world, Gang& gang, int lordId) {
    // The position has to be read before the entry is erased. The lord must be a member, since the
    // result of Find isn't checked.
    const bool wasLeader = gang.Find(lordId)->position == Leader;
    std::erase_if(gang.members, [&](const Member& member) { return member.lordId == lordId; });
    EndDiceGame(world, lordId);
    if (gang.members.empty()) {
        // The gang is destroyed here, so a caller who gets true mustn't touch it again.
        RemoveGang(world, gang);
        return true;
    }
    if (wasLeader) {
        Member& newLeader = FindSuccessor(world, gang);
        newLeader.position = Leader;
        SendGangMail(world, newLeader.lordId, "帮主离开了" + gang.name + "，众兄弟推举主公接任帮主。");
    }
    return false;
}

// --- Simulation of NPC members

void DecideApplications(World& world, Gang& gang) {
    const int leader = std::ranges::find(gang.members, Leader, &Member::position)->lordId;
    // A player who leads a gang decides by himself with requests 1710 and 1711.
    if (IsPlayer(world, leader)) return;
    // Works on a copy, because accepting a lord erases his applications from the very list that
    // would be walked through.
    const std::vector<Application> pendingApplications = gang.applications;
    for (const Application& application : pendingApplications) {
        if (application.decisionTime > world.Now()) continue;
        std::erase_if(gang.applications, [&](const Application& other) { return other.id == application.id; });
        // A gang of level 5 takes lords from level 10. The room is checked anew for each
        // application, since the one before may have filled the last place.
        const bool isAccepted =
            !IsGangFull(world, gang) && GetOrCreateLord(world, application.lordId).level >= 2 * GangLevel(world, gang);
        if (isAccepted) AddGangMember(world, gang, application.lordId);
        // Only players get this mail; SendGangMail ignores NPC lords.
        SendGangMail(world, application.lordId,
                     gang.name + (isAccepted ? "同意了主公的入帮申请。" : "婉拒了主公的入帮申请。"));
    }
}

// Depending on the gang's rule, a new NPC lord joins, applies or stays away.
void AddNpcNewcomer(World& world, Gang& gang) {
    // The number is used up even if the lord then stays away.
    const int lordId = FirstNewcomerId + GetGangs(world).createdNpcNewcomers++;
    if (gang.requiresApproval) {
        if (GetOrCreateLord(world, lordId).level < gang.minLevel) return;
        gang.applications.push_back({.id = world.NewId(), .lordId = lordId});
    } else if (!IsGangFull(world, gang)) {
        AddGangMember(world, gang, lordId);
    }
}

// A random NPC member donates. As players do, each one gives once a day at most.
void SimulateDonation(World& world, Gang& gang, int64_t time) {
    // Four of five donations give 10 points and one gives 60, so the average is 20, or about 120
    // points a day for a gang with enough donors.
    constexpr int DonationPoints[] = {10, 10, 10, 10, 60};
    // Pointers into the member list, which doesn't change in this method.
    std::vector<Member*> donors;
    for (Member& member : gang.members) {
        if (!IsPlayer(world, member.lordId) && member.lastDonationTime + SecondsPerDay <= time)
            donors.push_back(&member);
    }
    if (donors.empty()) return;
    Member& donor = *donors[world.random() % donors.size()];
    const int points = DonationPoints[world.random() % std::size(DonationPoints)];
    donor.contribution += points;
    // Takes the simulated time instead of the present, so that donations made up for later spread
    // over the days they belong to.
    donor.lastActiveTime = donor.lastDonationTime = time;
    gang.exp += points;
}

void SimulateGangs(World& world) {
    constexpr int64_t SecondsPerDonation = 4 * 3600;  // six donations a day: a gang needs months for the highest level
    constexpr int64_t MaxSimulatedSeconds = 30 * SecondsPerDay;
    GangList& gangs = GetGangs(world);
    // After a long pause only the last 30 days are made up for, which is 180 steps of four hours
    // for each gang.
    gangs.simulatedUntil = std::max(gangs.simulatedUntil, world.Now() - MaxSimulatedSeconds);
    while (gangs.simulatedUntil + SecondsPerDonation <= world.Now()) {
        // Moves on in whole steps and keeps the rest for the next call: after nine hours there are
        // two donations, and one hour remains.
        gangs.simulatedUntil += SecondsPerDonation;
        for (Gang& gang : gangs.gangs) SimulateDonation(world, gang, gangs.simulatedUntil);
    }
    for (Gang& gang : gangs.gangs) {
        // Comes before the applications are decided, because that step depends on who leads the
        // gang. None of the steps removes a gang, which would break this loop.
        ReplaceAbsentLeader(world, gang);
        // Gangs whose time isn't set get no newcomers; createGang sets it. One newcomer at most
        // comes per call, however long the pause was, and none while six applications are waiting.
        if (gang.nextApplicationTime > 0 && gang.nextApplicationTime < world.Now() && gang.applications.size() < 6) {
            AddNpcNewcomer(world, gang);
            gang.nextApplicationTime = world.Now() + 600;
        }
        DecideApplications(world, gang);
        SimulateFeasts(world, gang);
        UpdateBestThrow(world, gang);
    }
}

// Each request of a player counts as his presence in the gang.
const DueMailSender gangMails([](const Request& request) {
    // Runs before the player's presence is noted. A leader who returns after too long an absence
    // can therefore lose his office to another active player with this very call.
    SimulateGangs(request.world);
    // The membership is looked up after the simulation, which may have added members and moved the
    // list.
    if (const auto membership = FindMembership(request)) membership.member->lastActiveTime = request.world.Now();
});
const Guide gangGuide(15);

// --- Replies about a role's own gang

void WriteOwnGangId(const Request& request, Body& body, int refusalCode) {
    const Gang* gang = FindGangOfLord(request.world, request.role->id);
    body.Int(gang ? 0 : refusalCode);
    if (gang) body.Int(gang->id);
}

}  // namespace

// Null for NPC lords, which lets callers skip whatever concerns players only.
Role* FindPlayer(World& world, int id) {
    return IsPlayer(world, id) ? FindLord(world, id) : nullptr;
}

// Does nothing for NPC lords, so callers can pass the id of any member or applicant without a
// check.
void SendGangMail(World& world, int lordId, const std::string& text, std::vector<std::pair<int, int>> attachments) {
    if (Role* player = FindPlayer(world, lordId)) {
        SendMail(world, *player, {.typeId = GangMailType, .words = {text}, .attachments = std::move(attachments)});
    }
}

const Row& GangLevelRow(const World& world, const Gang& gang) {
    const Table& levels = world.tables.Get("GangConfig", "level");
    // Starting with the first row covers a gang below all thresholds. The last row whose exp is
    // reached wins, so the rows must be sorted by rising exp: with thresholds 0, 500 and 1500, a
    // gang with 700 gets the second row. The table mustn't be empty.
    const Row* row = &levels.begin()->second;
    for (const auto& [level, levelRow] : levels) {
        if (levelRow.Int("exp") <= gang.exp) row = &levelRow;
    }
    return *row;
}
int GangLevel(const World& world, const Gang& gang) {
    return GangLevelRow(world, gang).Int("level");
}

// Either both pointers are set or neither is. The member pointer goes bad as soon as a member is
// added to the gang or removed from it.
GangMembership FindMembership(const Request& request) {
    Gang* gang = FindGangOfLord(request.world, request.role->id);
    return {gang, gang ? gang->Find(request.role->id) : nullptr};
}

std::vector<std::string> GangNames(World& world) {
    std::vector<std::string> names;
    for (const InitialGang& gang : InitialGangs)
        names.push_back(gang.name);  // names of the initial gangs, which may not have been created yet
    // Reads the list directly instead of calling GetGangs, so asking for names doesn't create the
    // gangs. Names of initial gangs can appear twice, and they stay in the result after such a
    // gang has been dissolved.
    for (const Gang& gang : world.Of<GangList>().gangs) names.push_back(gang.name);
    return names;
}

// Unlike request 1717, this doesn't set hasLeftGang. A lord without a gang is left as he is.
void LeaveGang(World& world, int lordId) {
    if (Gang* gang = FindGangOfLord(world, lordId)) RemoveGangMember(world, *gang, lordId);
}

// --- Requests: list of gangs, joining and leaving

static const Reply myGang(1701, [](Request& request, Body& body) { WriteOwnGangId(request, body, 1); });

static const Reply gangList(1702, [](Request& request, Body& body) {
    std::vector<const Gang*> gangs;
    for (const Gang& gang : GetGangs(request.world).gangs) gangs.push_back(&gang);
    // Sorts pointers, so the order of the gangs themselves stays untouched. Gangs with equal
    // experience keep that order.
    std::ranges::stable_sort(gangs, std::greater(), &Gang::exp);
    body.List(gangs, [&](const Gang* gang) {
        const int leader = std::ranges::find(gang->members, Leader, &Member::position)->lordId;
        const bool hasApplied = std::ranges::count(gang->applications, request.role->id, &Application::lordId) != 0;
        body.Int(gang->id).Text(gang->badge).Text(gang->name).Int(GangLevel(request.world, *gang));
        body.Text(GetOrCreateLord(request.world, leader).nickname)
            .Int(gang->members.size())
            .Int(gang->exp)
            .Int(hasApplied);
    });
});

static const Reply createGang(1703, [](Request& request, Body& body) {
    constexpr size_t MaxNameBytes = 48;
    enum { LevelTooLow = 1, TooFewDiamonds = 2, DataError = 3, InGang = 4 };
    World& world = request.world;
    const Row& rules = world.tables.Find("GangBaseConfig", "id", 1);
    const std::string name(TrimName(request.Text("gangName"))), badge = request.Text("logo");
    const auto writeRefusal = [&](int reason) { body.Int(reason); };
    if (request.role->level < rules.Int("createGangUserLevel")) return writeRefusal(LevelTooLow);
    if (FindGangOfLord(world, request.role->id)) return writeRefusal(InGang);
    // The limit counts bytes, not characters: 48 bytes hold 16 Chinese characters of three bytes
    // each in UTF-8.
    if (name.empty() || name.size() > MaxNameBytes) return writeRefusal(DataError);
    CheckName(name);
    if (IsNameTaken(world, name)) Refuse("这个名字已经有人用了");
    if (request.role->ItemCount(Diamond) < rules.Int("createGangCost")) return writeRefusal(TooFewDiamonds);
    request.role->PayItem(Diamond, rules.Int("createGangCost"));
    Gang& gang = GetGangs(world).gangs.emplace_back();
    gang.id = world.NewId();
    gang.name = name;
    gang.badge = badge;
    AddGangMember(world, gang, request.role->id);
    // The founder is the first entry of the new list, so he must be added before the NPC
    // newcomers.
    gang.members.front().position = Leader;
    for (int i = 0; i < 3; ++i) AddNpcNewcomer(world, gang);
    // Starts the flow of further newcomers, which SimulateGangs keeps up at intervals of ten
    // minutes or more.
    gang.nextApplicationTime = world.Now() + 600;
    body.Int(0).Int(gang.id);
});

static const Reply joinGang(1705, [](Request& request, Body& body) {
    constexpr int MaxApplications = 3, MaxDecisionSeconds = 60;
    enum { Joined = 0, Applied = 1, InGang = 3, TooMany = 4, Full = 5, AlreadyApplied = 7 };
    World& world = request.world;
    Gang* gang = FindGang(world, request.Int("gangId"));
    if (!gang) Refuse("这个帮派已经解散了");
    const int lordId = request.role->id;
    const auto result = [&] {
        if (FindGangOfLord(world, lordId)) return InGang;
        if (IsGangFull(world, *gang)) return Full;
        // An open gang is joined at once, whatever the role's level; the limit below belongs to
        // gangs that require approval.
        if (!gang->requiresApproval) return Joined;
        if (request.role->level < gang->minLevel) Refuse("主公等级不足，需要" + std::to_string(gang->minLevel) + "级");
        int applications = 0;
        for (const Gang& other : GetGangs(world).gangs) {
            const bool hasApplied = std::ranges::count(other.applications, lordId, &Application::lordId) != 0;
            // Looks at all gangs because the limit applies to the applications of a lord in total.
            // With three open ones elsewhere the answer is TooMany, but a repeated application to
            // this gang is reported as AlreadyApplied if it is found on the way.
            if (hasApplied && &other == gang) return AlreadyApplied;
            applications += hasApplied;
        }
        return applications < MaxApplications ? Applied : TooMany;
    }();
    if (result == Joined) AddGangMember(world, *gang, lordId);
    if (result == Applied) {
        // Gives 30 to 59 seconds from now. The time matters only under an NPC leader, whose
        // decision is made by DecideApplications.
        const int64_t decisionTime =
            world.Now() + MaxDecisionSeconds / 2 + static_cast<int>(world.random() % (MaxDecisionSeconds / 2));
        gang->applications.push_back({world.NewId(), lordId, decisionTime});
    }
    body.Int(result);
});

static const Reply quickJoin(1706, [](Request& request, Body& body) {
    World& world = request.world;
    if (!FindGangOfLord(world, request.role->id)) {
        for (Gang& gang : GetGangs(world).gangs) {
            // Takes the first gang that has room and needs no approval. If there is none, the
            // reply below carries the refusal code.
            if (gang.requiresApproval || IsGangFull(world, gang)) continue;
            AddGangMember(world, gang, request.role->id);
            break;
        }
    }
    // A role that was in a gang already gets the id of that gang.
    WriteOwnGangId(request, body, 1);
});

static const Reply cancelApplication(1707, [](Request& request, Body& body) {
    Gang* gang = FindGang(request.world, request.Int("gangId"));
    const auto isOwnApplication = [&](const Application& application) {
        return application.lordId == request.role->id;
    };
    // The number of erased entries decides: 0 for success, 1 if the gang or the application
    // doesn't exist.
    body.Int(gang && std::erase_if(gang->applications, isOwnApplication) ? 0 : 1);
});

static const Reply leaveGang(1717, [](Request& request, Body& body) {
    enum { LeftGang = 0, GangEnded = 1, DataError = 2 };
    const GangMembership membership = FindMembership(request);
    if (!membership) {
        body.Int(DataError);
        return;
    }
    // Set only after the membership is known, so a failed request doesn't cost the role anything.
    // For the rest of the day the flag bars it from donations, feasts and new dice games, even in
    // another gang.
    request.Daily<DailyGangData>().hasLeftGang = true;
    body.Int(RemoveGangMember(request.world, *membership.gang, request.role->id) ? GangEnded : LeftGang);
});

static const Reply dissolveGang(1718, [](Request& request, Body& body) {
    enum { Done = 0, NotAllowed = 1, DataError = 2 };
    const GangMembership membership = FindMembership(request);
    body.Int(!membership ? DataError : membership.IsLeader() ? Done : NotAllowed);
    if (!membership.IsLeader()) return;
    for (const Member& member : membership.gang->members) {
        // Pays out running dice games, the leader's own included, before the gang and its member
        // list are destroyed.
        EndDiceGame(request.world, member.lordId);
        if (member.lordId != request.role->id)
            SendGangMail(request.world, member.lordId, membership.gang->name + "已经解散。");
    }
    RemoveGang(request.world, *membership.gang);
    request.Daily<DailyGangData>().hasLeftGang = true;
});

// --- Requests about members

static const Reply gangMembers(1708, [](Request& request, Body& body) {
    World& world = request.world;
    const GangMembership membership = FindMembership(request);
    if (!membership) {  // a role without a gang gets the same fields, but empty
        body.Int(1).Text("").Text("").Int(0).Text("").Text("").Int(0).Int(0).Int(Common).Int(0);
        return;
    }
    const Gang& gang = *membership.gang;
    const Role& leader = GetOrCreateLord(world, std::ranges::find(gang.members, Leader, &Member::position)->lordId);
    const int64_t endOfToday = world.Midnight() + SecondsPerDay - 1;
    body.Int(0).Text(gang.badge).Text(gang.name).Int(leader.id).Text(leader.nickname).Text("");
    body.Int(GangLevel(world, gang)).Int(gang.exp).Int(membership.member->position);
    body.List(gang.members, [&](const Member& member) {
        const Role& lord = GetOrCreateLord(world, member.lordId);
        body.Int(lord.id).Text(lord.icon).Text(lord.nickname).Int(lord.level).Int(member.position);
        // Counts calendar days: the difference is taken from the last second of today. Someone
        // active at any time today gets 0, and someone last seen at 23:00 yesterday gets 89999 /
        // 86400 = 1.
        body.Int((endOfToday - member.lastActiveTime) / SecondsPerDay).Int(member.contribution);
    });
});

// Handles a request of the gang's leader to change another member.
template <class Do>
static void ManageMember(Request& request, Body& body, const char* key, Do change) {
    enum { Done = 0, NotAllowed = 1, DataError = 2 };
    const GangMembership membership = FindMembership(request);
    Member* other = membership ? membership.gang->Find(request.Int(key)) : nullptr;
    if (membership && !membership.IsLeader()) {
        // Tells a member without the right to do this apart from a role without a gang, which gets
        // DataError below.
        body.Int(NotAllowed);
    } else if (!other || other == membership.member) {
        body.Int(DataError);
    } else {
        // The action may remove the member, so the reference to him isn't used after this call.
        change(membership, *other);
        body.Int(Done);
    }
}

static const Reply transferLeadership(1713, [](Request& request, Body& body) {
    ManageMember(request, body, "newMgrId", [&](const GangMembership& membership, Member& other) {
        // Both positions change together, which keeps exactly one leader. The old leader becomes a
        // common member, not a deputy.
        membership.member->position = Common;
        other.position = Leader;
        SendGangMail(request.world, other.lordId,
                     request.role->nickname + "已将" + membership.gang->name + "的帮主之位移交给主公。");
    });
});

static const Reply expelMember(1714, [](Request& request, Body& body) {
    ManageMember(request, body, "memberId", [&](const GangMembership& membership, const Member& other) {
        // The id is copied because the reference points into the member list, and removing the
        // member makes it invalid.
        const int lordId = other.lordId;
        // The leader himself remains, so the gang can't become empty here and its name is still
        // there for the mail.
        RemoveGangMember(request.world, *membership.gang, lordId);
        SendGangMail(request.world, lordId, "主公已被请出" + membership.gang->name + "。");
    });
});

static const Reply appointDeputy(1715, [](Request& request, Body& body) {
    enum { Done = 0, NotAllowed = 1, TooManyDeputies = 2, DataError = 3 };
    const GangMembership membership = FindMembership(request);
    Member* other = membership ? membership.gang->Find(request.Int("deputyMgrId")) : nullptr;
    const int maxDeputies = request.world.tables.Find("GangBaseConfig", "id", 1).Int("deputyMgrCount");
    const auto result = [&] {
        if (membership && !membership.IsLeader()) return NotAllowed;
        // Rules out the leader himself as well as those who are deputies already.
        if (!other || other->position != Common) return DataError;
        return std::ranges::count(membership.gang->members, Deputy, &Member::position) < maxDeputies ? Done
                                                                                                     : TooManyDeputies;
    }();
    body.Int(result);
    if (result != Done) return;
    other->position = Deputy;
    SendGangMail(request.world, other->lordId,
                 request.role->nickname + "已任命主公为" + membership.gang->name + "的副帮主。");
});

static const Reply dismissDeputy(1716, [](Request& request, Body& body) {
    ManageMember(request, body, "deputyMgrId", [&](const GangMembership& membership, Member& other) {
        other.position = Common;
        SendGangMail(request.world, other.lordId,
                     request.role->nickname + "已免去主公在" + membership.gang->name + "的副帮主之职。");
    });
});

static const Reply changeBadge(1712, [](Request& request, Body& body) {
    enum { Done = 0, NotAllowed = 1, Same = 2, DataError = 3 };
    const GangMembership membership = FindMembership(request);
    const std::string badge = request.Text("newBadgeIcon");
    // Deputies may change the badge too, while the join rule is left to the leader.
    const int result = !membership                             ? DataError
                       : membership.member->position == Common ? NotAllowed
                       : membership.gang->badge == badge       ? Same
                                                               : Done;
    if (result == Done) membership.gang->badge = badge;
    body.Int(result);
});

// --- Requests about applications

static const Reply gangApplications(1709, [](Request& request, Body& body) {
    const GangMembership membership = FindMembership(request);
    if (!membership) {
        // The same layout as below, with no approval, no level limit and an empty list.
        body.Int(0).Int(0).Int(0);
        return;
    }
    body.Int(membership.gang->requiresApproval).Int(membership.gang->minLevel);
    body.List(membership.gang->applications, [&](const Application& application) {
        const Role& lord = GetOrCreateLord(request.world, application.lordId);
        body.Int(application.id).Int(lord.id).Text(lord.icon).Text(lord.nickname).Int(lord.level);
    });
});

// Removes an application from the gang's list and returns it. Returns nullopt if it doesn't exist any more, or if the
// player is neither leader nor deputy of a gang.
static std::optional<Application> TakeApplication(const Request& request, const GangMembership& membership) {
    if (!membership || membership.member->position == Common) return {};
    std::vector<Application>& applications = membership.gang->applications;
    const auto found = std::ranges::find(applications, request.Int("id"), &Application::id);
    if (found == applications.end()) return {};
    // Copied before erasing, since the iterator is no longer valid afterwards.
    const Application application = *found;
    applications.erase(found);
    return application;
}

static const Reply acceptApplication(1710, [](Request& request, Body& body) {
    enum { Done = 0, Full = 1, DataError = 2 };
    const GangMembership membership = FindMembership(request);
    // Checked before the application is taken, so that it stays in the list and can be accepted
    // once there is room.
    if (membership && IsGangFull(request.world, *membership.gang)) {
        body.Int(Full);
        return;
    }
    const auto application = TakeApplication(request, membership);
    body.Int(application ? Done : DataError);
    if (!application) return;
    // This also deletes the lord's applications to other gangs, so no second leader can accept
    // him.
    AddGangMember(request.world, *membership.gang, application->lordId);
    SendGangMail(request.world, application->lordId, membership.gang->name + "同意了主公的入帮申请。");
});

static const Reply refuseApplication(1711, [](Request& request, Body& body) {
    const GangMembership membership = FindMembership(request);
    const auto application = TakeApplication(request, membership);
    body.Int(!application);
    if (application) SendGangMail(request.world, application->lordId, membership.gang->name + "婉拒了主公的入帮申请。");
});

static const Reply setJoinRule(1719, [](Request& request, Body& body) {
    enum { Done = 0, NotAllowed = 1, DataError = 2 };
    const GangMembership membership = FindMembership(request);
    body.Int(!membership ? DataError : membership.IsLeader() ? Done : NotAllowed);
    if (!membership.IsLeader()) return;
    membership.gang->requiresApproval = request.Int("newJoinLimtType") == 1;
    // The limit is dropped together with the approval. Applications that are already waiting stay
    // in the list.
    membership.gang->minLevel = membership.gang->requiresApproval ? request.Int("newLvLimit") : 0;
});

// --- Requests about donations

static const Reply donationInfo(1720, [](Request& request, Body& body) {
    enum { CanDonate = 0, AlreadyDonated = 1, DataError = 2, LeftGangToday = 3 };
    const DailyGangData& today = request.Daily<DailyGangData>();
    body.Int(!FindMembership(request) ? DataError
             : today.hasLeftGang      ? LeftGangToday
             : today.hasDonated       ? AlreadyDonated
                                      : CanDonate);
});

static const Reply donate(1721, [](Request& request, Body& body) {
    enum { Done = 0, AlreadyDonated = 1, TooLittleGold = 2, TooFewDiamonds = 3, LeftGangToday = 4, DataError = 5 };
    const GangMembership membership = FindMembership(request);
    const Row& donation = request.world.tables.Find("GangDonateConfig", "level", request.Int("level"));
    const int currency = donation.Int("consumeType"), price = donation.Int("consumeCount");
    DailyGangData& today = request.Daily<DailyGangData>();
    const auto result = [&] {
        // An unknown level gives a row without cells and ends here, before its price is used.
        if (!membership || donation.cells.empty()) return DataError;
        if (today.hasLeftGang) return LeftGangToday;
        if (today.hasDonated) return AlreadyDonated;
        if (request.role->ItemCount(currency) >= price) return Done;
        // The table names the currency by item id; whatever isn't gold is reported as a lack of
        // diamonds.
        return currency == Gold ? TooLittleGold : TooFewDiamonds;
    }();
    body.Int(result);
    if (result != Done) return;
    request.role->PayItem(currency, price);
    today.hasDonated = true;
    for (const auto& [item, count] : ReadItems(donation.Text("awards"))) {
        request.role->GainItem(item, count);
        if (item != Contribution) continue;
        // A contribution counts three times: for the role's items, for the member's standing in
        // the gang and for the gang's experience. An award of 10 raises each of them by 10.
        membership.member->contribution += count;
        membership.gang->exp += count;
    }
    // Written after the awards, so the level already includes this donation and shows if the gang
    // has just risen.
    body.Int(membership.member->contribution)
        .Int(membership.gang->exp)
        .Int(membership.gang->exp)
        .Int(GangLevel(request.world, *membership.gang));
});

}  // namespace local_server
