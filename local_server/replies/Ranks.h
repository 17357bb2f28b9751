#pragma once

#include <optional>
#include <string>
#include <vector>

#include "Reply.h"

namespace local_server {

// The lists that the game shows.
enum class Ranking { Level = 0, Arena = 1, League = 2, Power = 3, Robberies = 4, SlavesCaught = 5 };

// How far a lord has come in one of them. The feature that counts it says so:
//     static const RankedBy slaves(Ranking::SlavesCaught, [](const Request&, Role& lord) { ... });
struct RankedBy {
    using Score = int (*)(const Request& request, Role& lord);
    RankedBy(Ranking list, Score score);
};

// A list that reaches beyond the lords who live in this world, as the arena's does.
struct RankedLord {
    int place = 0;
    int id = 0;
    std::string icon;
    std::string nickname;
    int score = 0;
    int vipLevel = 0;
};
struct RankedElsewhere {
    // The first of them, the player among them if he is one, and himself.
    using Write = std::vector<RankedLord> (*)(const Request& request, int count, RankedLord& own);
    // One who stands only there, so that his lineup can be looked at.
    using Find = std::optional<Role> (*)(const Request& request, int id);
    RankedElsewhere(Ranking list, Write write, Find find);
};
RankedLord RankOf(const Role& lord, int place, int score);
std::optional<Role> FindRanked(const Request& request, int id);

}  // namespace local_server
