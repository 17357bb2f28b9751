#include "replies/Friends.h"

#include <rapidjson/stringbuffer.h>
#include <rapidjson/writer.h>

#include <algorithm>
#include <limits>

#include "Lords.h"
#include "replies/Chapters.h"
#include "replies/Guides.h"
#include "replies/Slaves.h"
#include "replies/Stamina.h"
#include "replies/Tasks.h"

namespace local_server {

namespace {

enum GiftState { ToTake = 0, ToGive = 1, NoGift = 2 };
enum SlaveState { Free = 0, SomebodysSlave = 1, MyMaster = 2, MySlave = 3 };
enum Asked { Done = 0, TooMany = 1, AskedAlready = 2 };
enum Agreed { Agree = 0, TheirListIsFull = 1, MyListIsFull = 2 };
enum Deleted { Gone = 0, NoFriend = 1, WorksForMe = 2 };
enum Usual { Well = 0, Failed = 1 };

constexpr size_t ReportsKept = 20;

const DailyTask giveStrength(TaskKind::GiveStrength);
const Guide friendsOpen(12);

int Rule(const World& world, const char* name) {
    return world.tables.Find("FriendConfig", "id", 1).Int(name);
}

bool Has(const std::vector<int>& ids, int id) {
    return std::ranges::find(ids, id) != ids.end();
}

bool IsFull(const World& world, Role& role) {
    return static_cast<int>(role.Of<Friends>().list.size()) >= Rule(world, "friendCount");
}

void BecomeFriends(Role& one, Role& other) {
    for (auto [role, id] : {std::pair(&one, other.id), std::pair(&other, one.id)}) {
        Friends& friends = role->Of<Friends>();
        if (!Has(friends.list, id)) friends.list.push_back(id);
        std::erase(friends.applicants, id);
        std::erase_if(friends.asked, [id](const SentFriendRequest& asked) { return asked.id == id; });
    }
}

// Lords who aren't friends yet and have no pending friend request. Lords a bit weaker than the player come first.
std::vector<Role*> Strangers(const Request& request) {
    Friends& friends = request.role->Of<Friends>();
    std::vector<Role*> strangers;
    const auto consider = [&](Role& lord) {
        const bool isAsked = std::ranges::find(friends.asked, lord.id, &SentFriendRequest::id) != friends.asked.end();
        if (lord.id == request.role->id || isAsked || Has(friends.list, lord.id) || Has(friends.applicants, lord.id))
            return;
        strangers.push_back(&lord);
    };
    for (Account& account : request.world.accounts) {
        for (Role& lord : account.roles) consider(lord);
    }
    for (Role& lord : NpcLords(request.world)) consider(lord);
    const int preferred = request.role->level * 5 / 8;  // level of opponents that the player can beat
    std::ranges::stable_sort(strangers, {}, [&](const Role* lord) { return std::abs(lord->level - preferred); });
    return strangers;
}

bool AreOpen(const Request& request) {
    constexpr int feature = 8;
    const Row& rule = request.world.tables.Find("NewFeatureOpenConfig", "featureType", feature);
    return rule.cells.empty() || IsWon(request, rule.Int("needBattleProgress"));
}

// Simulates what NPC lords have done since the player's last request.
void CatchUp(const Request& request) {
    Friends& friends = request.role->Of<Friends>();
    if (!friends.wasVisited && AreOpen(request)) {
        friends.wasVisited = true;
        for (Role* lord : Strangers(request)) {
            if (friends.applicants.size() < 2 && !IsPlayed(request.world, lord->id))
                friends.applicants.push_back(lord->id);
        }
    }
    const std::vector<SentFriendRequest> asked = friends.asked;
    for (const SentFriendRequest& one : asked) {
        Role* lord = FindLord(request.world, one.id);
        if (lord && one.agreesAt <= request.world.Now() && !IsFull(request.world, *request.role))
            BecomeFriends(*request.role, *lord);
    }
    // NPC friends send stamina on every second day.
    FriendsDay& day = request.Daily<FriendsDay>();
    for (const int id : friends.list) {
        if (IsPlayed(request.world, id) || (id + request.world.Today()) % 2 || Has(day.gave, id)) continue;
        day.gave.push_back(id);
        if (!Has(friends.gifts, id)) friends.gifts.push_back(id);
    }
    CatchUpSlaves(request);
}

GiftState GiftOf(const Request& request, int id) {
    const std::vector<int>& given = request.Daily<FriendsDay>().given;
    if (Has(request.role->Of<Friends>().gifts, id)) return ToTake;
    const bool isSpent = static_cast<int>(given.size()) >= Rule(request.world, "givePowerTimes");
    return isSpent || Has(given, id) ? NoGift : ToGive;
}

void WritePerson(Body& body, const Role& lord) {
    body.Int(lord.id).Text(lord.nickname).Text(lord.icon);
}

}  // namespace

bool AreFriends(Role& role, int id) {
    return Has(role.Of<Friends>().list, id);
}

void Report(World& world, Role& role, int textId, const Role& other, bool won) {
    std::vector<FriendReport>& reports = role.Of<Friends>().reports;
    reports.insert(reports.begin(), {world.NewId(), textId, {other.nickname}, other.icon, won});
    if (reports.size() > ReportsKept) reports.pop_back();
}

static const Reply friendList(1801, [](Request& request, Body& body) {
    CatchUp(request);
    std::vector<Role*> friends;
    for (const int id : request.role->Of<Friends>().list) {
        if (Role* lord = FindLord(request.world, id)) friends.push_back(lord);
    }
    const Role* mine = MasterOf(request.world, *request.role);
    body.List(friends, [&](Role* lord) {
        const Role* master = MasterOf(request.world, *lord);
        WritePerson(body, *lord);
        body.Int(GiftOf(request, lord->id));
        if (lord == mine) {
            body.Int(MyMaster);
        } else if (!master) {
            body.Int(Free);
        } else if (master == request.role) {
            body.Int(MySlave);
        } else {
            body.Int(SomebodysSlave).Int(master->id);
        }
    });
});

static const Reply amISlave(1802, [](Request& request, Body& body) {
    body.Int(MasterOf(request.world, *request.role) == nullptr);
});

static const Reply warReports(1803, [](Request& request, Body& body) {
    CatchUp(request);
    body.List(request.role->Of<Friends>().reports, [&](const FriendReport& report) {
        rapidjson::StringBuffer words;
        rapidjson::Writer<rapidjson::StringBuffer> writer(words);
        writer.StartArray();
        for (const std::string& word : report.words) writer.String(word.c_str());
        writer.EndArray();
        body.Int(report.id).Int(report.textId).Text(words.GetString()).Text(report.icon).Int(!report.won);
    });
});

static const Reply findFriends(1804, [](Request& request, Body& body) {
    constexpr int byName = 2;
    std::vector<Role*> found = Strangers(request);
    if (request.Int("type") == byName) {
        std::erase_if(found, [name = request.Text("nickName")](const Role* lord) { return lord->nickname != name; });
    } else {
        // Suggest random lords from the beginning of the list, whose levels fit best.
        const size_t count = Rule(request.world, "playerCount");
        found.resize(std::min(found.size(), 2 * count));
        std::ranges::shuffle(found, request.world.random);
        found.resize(std::min(found.size(), count));
    }
    body.List(found, [&](const Role* lord) { WritePerson(body, *lord); });
});

// Players see the request in their list. Most NPC lords accept within a minute.
static const Reply askFriends(1805, [](Request& request, Body& body) {
    if (IsFull(request.world, *request.role)) {
        body.Int(TooMany);
        return;
    }
    Friends& friends = request.role->Of<Friends>();
    bool isNew = false;
    for (const auto& [key, value] : request.parameters.pairs) {
        if (key != "lordId") continue;
        Parameters one;
        one.Add(key, value);
        Role* lord = FindLord(request.world, one.Int(key));
        if (!lord || lord == request.role || Has(friends.list, lord->id)) continue;
        if (std::ranges::find(friends.asked, lord->id, &SentFriendRequest::id) != friends.asked.end()) continue;
        isNew = true;
        SentFriendRequest asked{lord->id, std::numeric_limits<int64_t>::max()};
        if (Has(friends.applicants, lord->id)) {
            asked.agreesAt = request.world.Now();  // the other lord has sent a request as well
        } else if (!IsPlayed(request.world, lord->id)) {
            constexpr int soonest = 5, latest = 55, silent = 5;
            if (lord->id % silent) asked.agreesAt = request.world.Now() + soonest + lord->id % (latest - soonest);
        } else if (std::vector<int>& applicants = lord->Of<Friends>().applicants; !Has(applicants, request.role->id)) {
            applicants.push_back(request.role->id);
        }
        friends.asked.push_back(asked);
    }
    body.Int(isNew ? Done : AskedAlready);
});

static const Reply applications(1806, [](Request& request, Body& body) {
    CatchUp(request);
    std::vector<const Role*> applicants;
    for (const int id : request.role->Of<Friends>().applicants) {
        if (const Role* lord = FindLord(request.world, id)) applicants.push_back(lord);
    }
    body.List(applicants,
              [&](const Role* lord) { body.Int(lord->id).Int(lord->id).Text(lord->icon).Text(lord->nickname); });
});

static const Reply deleteFriend(1807, [](Request& request, Body& body) {
    const int id = request.Int("lordId");
    Role* lord = FindLord(request.world, id);
    if (!lord || !AreFriends(*request.role, id)) {
        body.Int(NoFriend);
        return;
    }
    if (MasterOf(request.world, *request.role) == lord) Refuse("您还在为他效力，先打败他再删除吧");
    if (MasterOf(request.world, *lord) == request.role) {
        body.Int(WorksForMe);
        return;
    }
    std::erase(request.role->Of<Friends>().list, id);
    std::erase(lord->Of<Friends>().list, request.role->id);
    body.Int(Gone);
});

static const Reply takeStamina(1810, [](Request& request, Body& body) {
    const int id = request.Int("friendId");
    const bool isThere = std::erase(request.role->Of<Friends>().gifts, id) > 0;
    if (isThere) GainStamina(request, Rule(request.world, "friendGainPowerCount"));
    body.Int(isThere ? Well : Failed).Int(CountStamina(request)).Int(GiftOf(request, id));
});

static const Reply giveStamina(1811, [](Request& request, Body& body) {
    const int id = request.Int("friendId");
    Role* lord = FindLord(request.world, id);
    const bool isPossible = lord && AreFriends(*request.role, id) && GiftOf(request, id) == ToGive;
    if (isPossible) {
        request.Daily<FriendsDay>().given.push_back(id);
        GainStamina(request, Rule(request.world, "selfGainPowerCount"));
        CountTask(request, TaskKind::GiveStrength);
        std::vector<int>& gifts = lord->Of<Friends>().gifts;
        if (!Has(gifts, request.role->id)) gifts.push_back(request.role->id);
    }
    body.Int(isPossible ? Well : Failed).Int(CountStamina(request)).Int(GiftOf(request, id));
});

static const Reply agree(1812, [](Request& request, Body& body) {
    const int id = request.Int("lordId");
    Role* lord = FindLord(request.world, id);
    if (lord && AreFriends(*request.role, id)) {
        body.Int(Agree);  // repeated request: the first reply was lost
        return;
    }
    if (!lord || !Has(request.role->Of<Friends>().applicants, id)) Refuse("申请已失效");
    if (IsFull(request.world, *request.role)) {
        body.Int(MyListIsFull);
    } else if (IsFull(request.world, *lord)) {
        body.Int(TheirListIsFull);
    } else {
        BecomeFriends(*request.role, *lord);
        body.Int(Agree);
    }
});

static const Reply refuse(1813, [](Request& request, Body& body) {
    const int id = request.Int("applyerId");
    std::erase(request.role->Of<Friends>().applicants, id);
    if (Role* lord = FindLord(request.world, id)) {
        std::erase_if(lord->Of<Friends>().asked,
                      [&](const SentFriendRequest& asked) { return asked.id == request.role->id; });
    }
    body.Int(Well);  // success also for a request that is repeated after a lost reply
});

static const Reply countApplications(1824, [](Request& request, Body& body) {
    CatchUp(request);
    body.Int(request.role->Of<Friends>().applicants.size());
});

}  // namespace local_server
