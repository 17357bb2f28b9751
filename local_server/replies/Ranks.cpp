// Request 2101: rank lists.
#include "replies/Ranks.h"

#include <algorithm>
#include <map>

#include "Armies.h"
#include "Lords.h"

namespace local_server {

namespace {

constexpr int Shown = 50;

std::map<Ranking, RankedBy::Score>& Scores() {
    static std::map<Ranking, RankedBy::Score> scores;
    return scores;
}

struct List {
    RankedElsewhere::Write write;
    RankedElsewhere::Find find;
};
std::map<Ranking, List>& Elsewhere() {
    static std::map<Ranking, List> lists;
    return lists;
}

const RankedBy level(Ranking::Level, [](const Request&, Role& lord) { return lord.level; });
const RankedBy power(Ranking::Power,
                     [](const Request& request, Role& lord) { return PowerOf(request.world, lord, lord.lineup); });

// All lords of this world with a score above 0.
std::vector<RankedLord> Ranked(const Request& request, Ranking list, RankedLord& own) {
    const auto score = Scores().find(list);
    std::vector<RankedLord> ranked;
    const bool countsDeeds = list == Ranking::Robberies || list == Ranking::SlavesCaught;
    const auto add = [&](Role& lord) {
        int its = score == Scores().end() ? 0 : score->second(request, lord);
        if (countsDeeds && !IsPlayed(request.world, lord.id))
            its += lord.level / 4;  // NPC lords start with a score that depends on their level
        if (its > 0) ranked.push_back(RankOf(lord, 0, its));
    };
    for (Account& account : request.world.accounts) std::ranges::for_each(account.roles, add);
    std::ranges::for_each(NpcLords(request.world), add);
    std::ranges::stable_sort(ranked, std::ranges::greater(), &RankedLord::score);
    int place = 0;
    for (RankedLord& lord : ranked) {
        lord.place = ++place;
        if (lord.id == request.role->id) own = lord;
    }
    if (ranked.size() > Shown) ranked.resize(Shown);
    return ranked;
}

}  // namespace

RankedLord RankOf(const Role& lord, int place, int score) {
    return {place, lord.id, lord.icon, lord.nickname, score, lord.vipLevel};
}

std::optional<Role> FindRanked(const Request& request, int id) {
    for (const auto& [ranking, list] : Elsewhere()) {
        if (std::optional<Role> lord = list.find(request, id)) return lord;
    }
    return {};
}

RankedBy::RankedBy(Ranking list, Score score) {
    Scores()[list] = score;
}

RankedElsewhere::RankedElsewhere(Ranking list, Write write, Find find) {
    Elsewhere()[list] = {write, find};
}

static const Reply ranks(2101, [](Request& request, Body& body) {
    const auto list = static_cast<Ranking>(request.Int("rankType"));
    const auto elsewhere = Elsewhere().find(list);
    RankedLord own;
    const std::vector<RankedLord> lords =
        elsewhere == Elsewhere().end() ? Ranked(request, list, own) : elsewhere->second.write(request, Shown, own);
    body.Date(request.world.Now()).List(lords, [&](const RankedLord& lord) {
        body.Int(lord.id).Int(lord.place).Text(lord.icon).Text(lord.nickname).Int(lord.score).Int(lord.vipLevel);
    });
    body.Byte(own.place > 0);
    if (own.place > 0) body.Int(own.place).Int(own.score);
});

}  // namespace local_server
