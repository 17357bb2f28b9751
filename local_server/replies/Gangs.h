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
    int given = 0;
    int64_t seen = 0;
};

struct Application {
    int id = 0;
    int lordId = 0;
    int64_t decision = 0;  // time at which an NPC leader decides on the application
};

struct Party {
    enum Kind { Stamina = 1, Gold = 2 };
    int id = 0;
    Kind kind{};
    int hostId = 0;
    int64_t begin = 0;
    int guests = 0;  // number of NPC guests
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
    int bestDay = 0;  // day of bestName and bestCount
    std::string bestName;
    int bestCount = 0;          // number of throws with six sixes by the day's best member
    int64_t nextApplicant = 0;  // time of the next application by an NPC lord

    Member* Find(int lordId) {
        const auto found = std::ranges::find(members, lordId, &Member::lordId);
        return found == members.end() ? nullptr : &*found;
    }
};

// A lord's actions in his gang today.
struct GangDay {
    bool left = false;
    bool donated = false;
    bool hosted = false;
    int games = 0;
    int changes = 0;
    int allSixes = 0;
    std::map<int, int> feasts;  // number of feasts joined, by type
};

// The dice of a lord's current game; empty if there is none.
struct GangDice {
    std::vector<int> numbers;
};

// The gang of a request's role, and the role's member entry in that gang; both null if the role has no gang.
struct Seat {
    Gang* gang = nullptr;
    Member* member = nullptr;

    explicit operator bool() const { return member; }
    bool Leads() const { return member && member->position == Member::Leader; }
};
Seat SeatOf(const Request& request);

const Row& LevelRow(const World& world, const Gang& gang);
int LevelOf(const World& world, const Gang& gang);
Role* PlayerOf(World& world, int id);  // returns null for an NPC lord
void Tell(World& world, int lordId, const std::string& text, std::vector<std::pair<int, int>> attachments = {});

void LeaveGang(World& world, int lordId);  // does nothing if the lord has no gang
std::vector<std::string> GangNames(World& world);

void KeepBest(World& world, Gang& gang);  // updates the day's best dice result
void HoldFeasts(World& world, Gang& gang);

}  // namespace local_server
