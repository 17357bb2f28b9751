#pragma once

#include <optional>
#include <string>
#include <vector>

#include "Reply.h"

namespace local_server {

// The rank lists, with the client's numbers.
enum class Ranking { Level = 0, Arena = 1, League = 2, Power = 3, Robberies = 4, SlavesCaught = 5 };

// The rank list that a role has loaded last. If he taps on his own name there, he sees the lineup that the list counts:
// the arena's has his defence, the others his current lineup. The request for a lineup doesn't name the list.
struct LastRankList {
    Ranking list = Ranking::Arena;
};

// Registers the score of a rank list, in the file of the feature that counts it:
//     static const RankListScore slaves(Ranking::SlavesCaught, [](const Request&, Role& lord) { ... });
struct RankListScore {
    using ScoreFunction = int (*)(const Request& request, Role& lord);
    RankListScore(Ranking list, ScoreFunction score);
};

// An entry of a rank list that also contains lords who don't exist in this world, such as the arena's.
struct RankEntry {
    int rank = 0;
    int id = 0;
    std::string icon;
    std::string nickname;
    int score = 0;
    int vipLevel = 0;
};
struct ExternalRankList {
    // Returns the first `count` lords, and sets the player's own entry.
    using ListFunction = std::vector<RankEntry> (*)(const Request& request, int count, RankEntry& own);
    // Creates a lord who only exists in the rank list, to show his lineup.
    using FindFunction = std::optional<Role> (*)(const Request& request, int id);
    ExternalRankList(Ranking list, ListFunction write, FindFunction find);
};
RankEntry MakeRankEntry(const Role& lord, int rank, int score);
std::optional<Role> FindRankedLord(const Request& request, int id);

}  // namespace local_server
