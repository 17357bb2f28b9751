#pragma once

#include <algorithm>
#include <map>
#include <string>
#include <vector>

#include "Reply.h"

namespace local_server {

constexpr int Contribution = 2001;  // counts for the giver; the gang's shop takes it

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
    int64_t decision = 0;  // when a leader whom nobody plays has made up his mind
};

struct Party {
    enum Kind { Stamina = 1, Gold = 2 };
    int id = 0;
    Kind kind{};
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

// How a lord's dice lie in the game of his gang; none: no game is open.
struct GangDice {
    std::vector<int> numbers;
};

// The gang that a request is about, if the lord who asks is in it.
struct Seat {
    Gang* gang = nullptr;
    Member* member = nullptr;

    explicit operator bool() const { return member; }
    bool Leads() const { return member && member->position == Member::Leader; }
};
Seat SeatOf(const Request& request);

const Row& LevelRow(const World& world, const Gang& gang);
int LevelOf(const World& world, const Gang& gang);
const Role& LordOf(World& world, int id);  // also one from far away
Role* PlayerOf(World& world, int id);      // null for a lord whom nobody plays
void Tell(World& world, int lordId, const std::string& text, std::vector<std::pair<int, int>> attachments = {});

void LeaveGang(World& world, int lordId);  // wherever he is in
std::vector<std::string> GangNames(World& world);

// What happens in a gang meanwhile.
void KeepBest(World& world, Gang& gang);  // of the day's throws
void HoldFeasts(World& world, Gang& gang);

}  // namespace local_server
