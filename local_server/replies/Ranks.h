#pragma once

#include <optional>
#include <string>
#include <vector>

#include "Reply.h"

namespace local_server {

// The rank lists, with the client's numbers.
enum class Ranking { Level = 0, Arena = 1, League = 2, Power = 3, Robberies = 4, SlavesCaught = 5 };

// Registers the score of a rank list, in the file of the feature that counts it:
//     static const RankedBy slaves(Ranking::SlavesCaught, [](const Request&, Role& lord) { ... });
struct RankedBy {
    using Score = int (*)(const Request& request, Role& lord);
    RankedBy(Ranking list, Score score);
};

// An entry of a rank list that also contains lords who don't exist in this world, such as the arena's.
struct RankedLord {
    int place = 0;
    int id = 0;
    std::string icon;
    std::string nickname;
    int score = 0;
    int vipLevel = 0;
};
struct RankedElsewhere {
    // Returns the first `count` lords, and sets the player's own entry.
    using Write = std::vector<RankedLord> (*)(const Request& request, int count, RankedLord& own);
    // Creates a lord who only exists in the rank list, to show his lineup.
    using Find = std::optional<Role> (*)(const Request& request, int id);
    RankedElsewhere(Ranking list, Write write, Find find);
};
RankedLord RankOf(const Role& lord, int place, int score);
std::optional<Role> FindRanked(const Request& request, int id);

}  // namespace local_server
