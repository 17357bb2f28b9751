// Request 2101: rank lists.
#include "replies/Ranks.h"

#include <algorithm>
#include <map>

#include "Armies.h"
#include "Lords.h"

namespace local_server {

namespace {

constexpr int MaxShownLords = 50;

// The map is a local static, so it is built on first use. Scores are registered by static objects
// in other source files, whose initialization order isn't fixed; a map at namespace scope might
// not exist yet when they run.
std::map<Ranking, RankListScore::ScoreFunction>& ScoreFunctions() {
    static std::map<Ranking, RankListScore::ScoreFunction> scores;
    return scores;
}

struct ListFunctions {
    ExternalRankList::ListFunction listEntries;
    ExternalRankList::FindFunction findLord;
};
std::map<Ranking, ListFunctions>& ExternalRankLists() {
    static std::map<Ranking, ListFunctions> lists;
    return lists;
}

const RankListScore levelScore(Ranking::Level, [](const Request&, Role& lord) { return lord.level; });
const RankListScore powerScore(Ranking::Power, [](const Request& request, Role& lord) {
    return LineupPower(request.world, lord, lord.lineup);
});

// All lords of this world with a score above 0.
std::vector<RankEntry> RankLords(const Request& request, Ranking list, RankEntry& own) {
    // A list without a registered score gives each lord 0, so apart from the NPC lords' initial
    // score below, nobody passes the filter and the list stays empty.
    const auto score = ScoreFunctions().find(list);
    std::vector<RankEntry> entries;
    const bool hasInitialNpcScore = list == Ranking::Robberies || list == Ranking::SlavesCaught;
    const auto addEntry = [&](Role& lord) {
        int lordScore = score == ScoreFunctions().end() ? 0 : score->second(request, lord);
        // Integer division: level 40 adds 10, and a lord below level 4 adds nothing.
        if (hasInitialNpcScore && !IsPlayer(request.world, lord.id))
            lordScore += lord.level / 4;  // NPC lords start with a score that depends on their level
        if (lordScore > 0) entries.push_back(MakeRankEntry(lord, 0, lordScore));
    };
    for (Account& account : request.world.accounts) std::ranges::for_each(account.roles, addEntry);
    std::ranges::for_each(NpcLords(request.world), addEntry);
    // The sort is stable, so lords with equal scores keep the order in which they were added,
    // players before NPC lords. They still get different ranks: scores 50, 50, 30 become ranks 1,
    // 2, 3.
    std::ranges::stable_sort(entries, std::ranges::greater(), &RankEntry::score);
    int rank = 0;
    for (RankEntry& lord : entries) {
        lord.rank = ++rank;
        if (lord.id == request.role->id) own = lord;
    }
    // Cut only after the ranks are set, so that a player at rank 73 still gets his own entry
    // although he isn't in the list.
    if (entries.size() > MaxShownLords) entries.resize(MaxShownLords);
    return entries;
}

}  // namespace

RankEntry MakeRankEntry(const Role& lord, int rank, int score) {
    return {rank, lord.id, lord.icon, lord.nickname, score, lord.vipLevel};
}

// Asks the external lists in the order of their numbers and returns the first match, or nothing if
// none of them knows the id.
std::optional<Role> FindRankedLord(const Request& request, int id) {
    for (const auto& [ranking, list] : ExternalRankLists()) {
        if (std::optional<Role> lord = list.findLord(request, id)) return lord;
    }
    return {};
}

RankListScore::RankListScore(Ranking list, ScoreFunction score) {
    // A second registration for the same list replaces the first.
    ScoreFunctions()[list] = score;
}

ExternalRankList::ExternalRankList(Ranking list, ListFunction listEntries, FindFunction findLord) {
    ExternalRankLists()[list] = {listEntries, findLord};
}

static const Reply rankList(2101, [](Request& request, Body& body) {
    // An unknown number is harmless here: it matches no registration, and the reply contains an
    // empty list.
    const auto list = static_cast<Ranking>(request.Int("rankType"));
    const auto externalList = ExternalRankLists().find(list);
    request.role->Of<LastRankList>().list = list;
    RankEntry own;
    const std::vector<RankEntry> lords = externalList == ExternalRankLists().end()
                                             ? RankLords(request, list, own)
                                             : externalList->second.listEntries(request, MaxShownLords, own);
    // The client keeps a list until midnight if it is dated after the daily update of the lists. Here, every request
    // computes them anew, so they are dated before it.
    body.Date(request.world.Midnight()).List(lords, [&](const RankEntry& lord) {
        body.Int(lord.id).Int(lord.rank).Text(lord.icon).Text(lord.nickname).Int(lord.score).Int(lord.vipLevel);
    });
    // The rank stays 0 if the player has no entry. The two numbers follow only when this byte is
    // 1.
    body.Byte(own.rank > 0);
    if (own.rank > 0) body.Int(own.rank).Int(own.score);
});

}  // namespace local_server
