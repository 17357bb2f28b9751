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

enum StaminaGiftState { CanReceive = 0, CanGive = 1, NoGift = 2 };
enum SlaveState { Free = 0, SlaveOfOther = 1, MyMaster = 2, MySlave = 3 };
enum SendRequestResult { Done = 0, TooManyFriends = 1, AlreadyRequested = 2 };
enum AcceptRequestResult { RequestAccepted = 0, TheirListIsFull = 1, MyListIsFull = 2 };
enum DeleteFriendResult { FriendDeleted = 0, NotAFriend = 1, IsMySlave = 2 };
enum SimpleResult { Succeeded = 0, Failed = 1 };

constexpr size_t MaxReports = 20;

const DailyTask giveStaminaTask(TaskKind::GiveStrength);
const Guide friendsGuide(12);

int FriendRule(const World& world, const char* name) {
    return world.tables.Find("FriendConfig", "id", 1).Int(name);
}

bool ContainsId(const std::vector<int>& ids, int id) {
    return std::ranges::find(ids, id) != ids.end();
}

bool IsFriendListFull(const World& world, Role& role) {
    return static_cast<int>(role.Of<Friends>().friendIds.size()) >= FriendRule(world, "friendCount");
}

void BecomeFriends(Role& lord, Role& otherLord) {
    for (auto [role, id] : {std::pair(&lord, otherLord.id), std::pair(&otherLord, lord.id)}) {
        Friends& friends = role->Of<Friends>();
        if (!ContainsId(friends.friendIds, id)) friends.friendIds.push_back(id);
        std::erase(friends.applicants, id);
        std::erase_if(friends.sentRequests, [id](const SentFriendRequest& asked) { return asked.id == id; });
    }
}

// Lords who aren't friends yet and have no pending friend request. Lords a bit weaker than the player come first.
std::vector<Role*> FindPossibleFriends(const Request& request) {
    Friends& friends = request.role->Of<Friends>();
    std::vector<Role*> candidates;
    const auto addCandidate = [&](Role& lord) {
        const bool hasSentRequest =
            std::ranges::find(friends.sentRequests, lord.id, &SentFriendRequest::id) != friends.sentRequests.end();
        if (lord.id == request.role->id || hasSentRequest || ContainsId(friends.friendIds, lord.id) ||
            ContainsId(friends.applicants, lord.id))
            return;
        candidates.push_back(&lord);
    };
    for (Account& account : request.world.accounts) {
        for (Role& lord : account.roles) addCandidate(lord);
    }
    for (Role& lord : NpcLords(request.world)) addCandidate(lord);
    const int preferredLevel = request.role->level * 5 / 8;  // level of opponents that the player can beat
    std::ranges::stable_sort(candidates, {}, [&](const Role* lord) { return std::abs(lord->level - preferredLevel); });
    return candidates;
}

// Adds the lords who have accepted a friend request. A request that is accepted while one of the two lists is full is
// over, so that it doesn't take the next free place, and so is one without an answer.
void UpdateSentRequests(const Request& request) {
    constexpr int64_t secondsUntilEnd = 86400;
    const int64_t now = request.world.Now();
    Friends& friends = request.role->Of<Friends>();
    const std::vector<SentFriendRequest> sentRequests = friends.sentRequests;
    for (const SentFriendRequest& sentRequest : sentRequests) {
        Role* lord = FindLord(request.world, sentRequest.id);
        if (lord && sentRequest.acceptTime <= now && !IsFriendListFull(request.world, *request.role) &&
            !IsFriendListFull(request.world, *lord))
            BecomeFriends(*request.role, *lord);
    }
    std::erase_if(friends.sentRequests, [&](const SentFriendRequest& asked) {
        return asked.acceptTime <= now || asked.sendTime + secondsUntilEnd <= now;
    });
}

// Simulates what NPC lords have done since the player's last request.
void SimulateNpcFriends(const Request& request) {
    Friends& friends = request.role->Of<Friends>();
    if (!friends.hasInitialRequests && IsUnlocked(request, Feature::Friends)) {
        friends.hasInitialRequests = true;
        for (Role* lord : FindPossibleFriends(request)) {
            if (friends.applicants.size() < 2 && !IsPlayer(request.world, lord->id))
                friends.applicants.push_back(lord->id);
        }
    }
    UpdateSentRequests(request);
    // NPC friends send stamina on every second day.
    DailyFriendData& day = request.Daily<DailyFriendData>();
    for (const int id : friends.friendIds) {
        if (IsPlayer(request.world, id) || (id + request.world.Today()) % 2 || ContainsId(day.npcStaminaSenders, id))
            continue;
        day.npcStaminaSenders.push_back(id);
        if (!ContainsId(friends.staminaSenders, id)) friends.staminaSenders.push_back(id);
    }
    SimulateSlaveRaids(request);
}

StaminaGiftState FindGiftState(const Request& request, int id) {
    const std::vector<int>& staminaReceivers = request.Daily<DailyFriendData>().staminaReceivers;
    if (ContainsId(request.role->Of<Friends>().staminaSenders, id)) return CanReceive;
    const bool isLimitReached =
        static_cast<int>(staminaReceivers.size()) >= FriendRule(request.world, "givePowerTimes");
    return isLimitReached || ContainsId(staminaReceivers, id) ? NoGift : CanGive;
}

void WriteLordSummary(Body& body, const Role& lord) {
    body.Int(lord.id).Text(lord.nickname).Text(lord.icon);
}

}  // namespace

bool AreFriends(Role& role, int id) {
    return ContainsId(role.Of<Friends>().friendIds, id);
}

void AddFriendReport(World& world, Role& role, int textId, const Role& other, bool won) {
    std::vector<FriendReport>& reports = role.Of<Friends>().reports;
    reports.insert(reports.begin(), {world.NewId(), textId, {other.nickname}, other.icon, won});
    if (reports.size() > MaxReports) reports.pop_back();
}

static const Reply friendList(1801, [](Request& request, Body& body) {
    SimulateNpcFriends(request);
    std::vector<Role*> friends;
    for (const int id : request.role->Of<Friends>().friendIds) {
        if (Role* lord = FindLord(request.world, id)) friends.push_back(lord);
    }
    const Role* playerMaster = FindMaster(request.world, *request.role);
    body.List(friends, [&](Role* lord) {
        const Role* master = FindMaster(request.world, *lord);
        WriteLordSummary(body, *lord);
        body.Int(FindGiftState(request, lord->id));
        if (lord == playerMaster) {
            body.Int(MyMaster);
        } else if (!master) {
            body.Int(Free);
        } else if (master == request.role) {
            body.Int(MySlave);
        } else {
            body.Int(SlaveOfOther).Int(master->id);
        }
    });
});

static const Reply isPlayerSlave(1802, [](Request& request, Body& body) {
    body.Int(FindMaster(request.world, *request.role) == nullptr);
});

static const Reply warReports(1803, [](Request& request, Body& body) {
    SimulateNpcFriends(request);
    body.List(request.role->Of<Friends>().reports, [&](const FriendReport& report) {
        rapidjson::StringBuffer words;
        rapidjson::Writer<rapidjson::StringBuffer> writer(words);
        writer.StartArray();
        for (const std::string& word : report.textArguments) writer.String(word.c_str());
        writer.EndArray();
        body.Int(report.id).Int(report.textId).Text(words.GetString()).Text(report.icon).Int(!report.won);
    });
});

static const Reply findFriends(1804, [](Request& request, Body& body) {
    constexpr int nameSearchQueryType = 2;
    UpdateSentRequests(request);
    std::vector<Role*> found;
    if (request.Int("type") == nameSearchQueryType) {
        Role* lord = FindLord(request.world, request.Text("nickName"));
        if (lord && lord != request.role) found.push_back(lord);
    } else {
        found = FindPossibleFriends(request);
        // Suggest random lords from the beginning of the list, whose levels fit best.
        const size_t count = FriendRule(request.world, "playerCount");
        found.resize(std::min(found.size(), 2 * count));
        std::ranges::shuffle(found, request.world.random);
        found.resize(std::min(found.size(), count));
    }
    body.List(found, [&](const Role* lord) { WriteLordSummary(body, *lord); });
});

// Players see the request in their list. Most NPC lords accept within a minute.
static const Reply sendFriendRequests(1805, [](Request& request, Body& body) {
    UpdateSentRequests(request);
    if (IsFriendListFull(request.world, *request.role)) {
        body.Int(TooManyFriends);
        return;
    }
    Friends& friends = request.role->Of<Friends>();
    bool hasNewRequest = false;
    for (const auto& [key, value] : request.parameters.fields) {
        if (key != "lordId") continue;
        Parameters singleParameter;
        singleParameter.Add(key, value);
        Role* lord = FindLord(request.world, singleParameter.Int(key));
        if (!lord || lord == request.role || ContainsId(friends.friendIds, lord->id)) continue;
        if (std::ranges::find(friends.sentRequests, lord->id, &SentFriendRequest::id) != friends.sentRequests.end())
            continue;
        hasNewRequest = true;
        SentFriendRequest newRequest{lord->id, request.world.Now(), std::numeric_limits<int64_t>::max()};
        if (ContainsId(friends.applicants, lord->id)) {
            newRequest.acceptTime = request.world.Now();  // the other lord has sent a request as well
        } else if (!IsPlayer(request.world, lord->id)) {
            constexpr int minSecondsToAccept = 5, maxSecondsToAccept = 55, silentLordInterval = 5;
            if ((lord->id + request.world.Today()) % silentLordInterval)  // another day he may answer
                newRequest.acceptTime =
                    request.world.Now() + minSecondsToAccept + lord->id % (maxSecondsToAccept - minSecondsToAccept);
        } else if (std::vector<int>& applicants = lord->Of<Friends>().applicants;
                   !ContainsId(applicants, request.role->id)) {
            applicants.push_back(request.role->id);
        }
        friends.sentRequests.push_back(newRequest);
    }
    body.Int(hasNewRequest ? Done : AlreadyRequested);
});

static const Reply friendRequests(1806, [](Request& request, Body& body) {
    SimulateNpcFriends(request);
    std::vector<const Role*> applicants;
    for (const int id : request.role->Of<Friends>().applicants) {
        if (const Role* lord = FindLord(request.world, id)) applicants.push_back(lord);
    }
    body.List(applicants,
              [&](const Role* lord) { body.Int(lord->id).Int(lord->id).Text(lord->icon).Text(lord->nickname); });
});

static const Reply deleteFriend(1807, [](Request& request, Body& body) {
    UpdateSentRequests(request);  // ends those that were accepted while the list was full, before there is a place
    const int id = request.Int("lordId");
    Role* lord = FindLord(request.world, id);
    if (!lord || !AreFriends(*request.role, id)) {
        body.Int(NotAFriend);
        return;
    }
    if (FindMaster(request.world, *request.role) == lord) Refuse("您还在为对方效力，先打败对方再删除吧");
    if (FindMaster(request.world, *lord) == request.role) {
        body.Int(IsMySlave);
        return;
    }
    std::erase(request.role->Of<Friends>().friendIds, id);
    std::erase(lord->Of<Friends>().friendIds, request.role->id);
    body.Int(FriendDeleted);
});

static const Reply receiveStamina(1810, [](Request& request, Body& body) {
    const int id = request.Int("friendId");
    const bool hasGift = std::erase(request.role->Of<Friends>().staminaSenders, id) > 0;
    if (hasGift) GainStamina(request, FriendRule(request.world, "friendGainPowerCount"));
    body.Int(hasGift ? Succeeded : Failed).Int(CurrentStamina(request)).Int(FindGiftState(request, id));
});

static const Reply giveStamina(1811, [](Request& request, Body& body) {
    const int id = request.Int("friendId");
    Role* lord = FindLord(request.world, id);
    const bool canGive = lord && AreFriends(*request.role, id) && FindGiftState(request, id) == CanGive;
    if (canGive) {
        request.Daily<DailyFriendData>().staminaReceivers.push_back(id);
        GainStamina(request, FriendRule(request.world, "selfGainPowerCount"));
        AddTaskProgress(request, TaskKind::GiveStrength);
        std::vector<int>& gifts = lord->Of<Friends>().staminaSenders;
        if (!ContainsId(gifts, request.role->id)) gifts.push_back(request.role->id);
    }
    body.Int(canGive ? Succeeded : Failed).Int(CurrentStamina(request)).Int(FindGiftState(request, id));
});

static const Reply acceptFriendRequest(1812, [](Request& request, Body& body) {
    const int id = request.Int("lordId");
    Role* lord = FindLord(request.world, id);
    if (lord && AreFriends(*request.role, id)) {
        body.Int(RequestAccepted);  // repeated request: the first reply was lost
        return;
    }
    if (!lord || !ContainsId(request.role->Of<Friends>().applicants, id)) Refuse("申请已失效");
    if (IsFriendListFull(request.world, *request.role)) {
        body.Int(MyListIsFull);
    } else if (IsFriendListFull(request.world, *lord)) {
        body.Int(TheirListIsFull);
    } else {
        BecomeFriends(*request.role, *lord);
        body.Int(RequestAccepted);
    }
});

static const Reply refuseFriendRequest(1813, [](Request& request, Body& body) {
    const int id = request.Int("applyerId");
    std::erase(request.role->Of<Friends>().applicants, id);
    if (Role* lord = FindLord(request.world, id)) {
        std::erase_if(lord->Of<Friends>().sentRequests,
                      [&](const SentFriendRequest& asked) { return asked.id == request.role->id; });
    }
    body.Int(Succeeded);  // success also for a request that is repeated after a lost reply
});

static const Reply friendRequestCount(1824, [](Request& request, Body& body) {
    SimulateNpcFriends(request);
    body.Int(request.role->Of<Friends>().applicants.size());
});

}  // namespace local_server
