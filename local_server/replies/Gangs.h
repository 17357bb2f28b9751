#pragma once

#include <algorithm>
#include <map>
#include <string>
#include <vector>

#include "Reply.h"

namespace local_server {

constexpr int Contribution = 2001;  // item id of the donors' points, the currency of the gang's shop

struct Member {
    enum Position { Leader = 0, Deputy = 1, Common = 2 };
    int lordId = 0;
    Position position = Common;
    int contribution = 0;
    int64_t lastActiveTime = 0;
    int64_t lastDonationTime = 0, lastFeastTime = 0;  // only of NPC lords; the last feast is one that he has given
};

struct Application {
    int id = 0;
    int lordId = 0;
    int64_t decisionTime = 0;  // time at which an NPC leader decides on the application
};

struct Party {
    enum Kind { Stamina = 1, Gold = 2 };
    int id = 0;
    Kind kind{};
    int hostId = 0;
    int64_t startTime = 0;
    int npcGuestCount = 0;
    int rewardMailId = 0;  // the last mail to the host about his guests
    int rewardMailGuestCount = 0;
};

struct Gang {
    int id = 0;
    std::string name;
    std::string badge;
    int exp = 0;
    bool requiresApproval = true;
    int minLevel = 0;
    std::vector<Member> members;
    std::vector<Application> applications;
    std::vector<Party> parties;
    int bestThrowDay = 0;  // day of bestThrowerName and bestThrowCount
    std::string bestThrowerName;
    int bestThrowCount = 0;  // number of throws with six sixes by the day's best member
    int64_t nextApplicationTime = 0;

    Member* Find(int lordId) {
        const auto found = std::ranges::find(members, lordId, &Member::lordId);
        return found == members.end() ? nullptr : &*found;
    }
};

// A lord's actions in his gang today.
struct DailyGangData {
    bool hasLeftGang = false;
    bool hasDonated = false;
    bool hasHostedFeast = false;
    int diceGameCount = 0;
    int diceRethrowCount = 0;
    int allSixesCount = 0;
    std::map<int, int> joinedFeastsByType;  // number of feasts joined, by type
};

// The dice of a lord's current game; empty if there is none.
struct GangDice {
    std::vector<int> numbers;
};

// The gang of a request's role, and the role's member entry in that gang; both null if the role has no gang.
struct GangMembership {
    Gang* gang = nullptr;
    Member* member = nullptr;

    explicit operator bool() const { return member; }
    bool IsLeader() const { return member && member->position == Member::Leader; }
};
GangMembership FindMembership(const Request& request);

const Row& GangLevelRow(const World& world, const Gang& gang);
int GangLevel(const World& world, const Gang& gang);
Role* FindPlayer(World& world, int id);  // returns null for an NPC lord
void SendGangMail(World& world, int lordId, const std::string& text, std::vector<std::pair<int, int>> attachments = {});

void LeaveGang(World& world, int lordId);  // does nothing if the lord has no gang
std::vector<std::string> GangNames(World& world);

void UpdateBestThrow(World& world, Gang& gang);  // updates the day's best dice result
void EndDiceGame(World& world, int lordId);      // sends the prize of a game that the lord hasn't ended himself
void SimulateFeasts(World& world, Gang& gang);

}  // namespace local_server
