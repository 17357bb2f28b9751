/*
 * Keeps, arranges and transmits the three troops that a role uses in battles of three lineups
 * against three. The troops are stored with the role by purpose. Until he saves some,
 * GetSavedTroops fills them from his present heroes on each call; ReadTroops then replaces the
 * lineups and clears isArranged, which ends that refilling. Heroes who are in the formation now
 * are left out when troops are arranged, and GetAvailableTroops strips them from a copy. The Write
 * functions send the result to the client.
 */
#include "Troops.h"

#include <algorithm>
#include <numeric>
#include <set>

#include "Records.h"
#include "replies/Formation.h"

namespace local_server {

namespace {

constexpr int TroopCount = 3;

// Distributes the role's heroes among three troops, best first. Each troop gets at least one hero if there are enough.
// Cast plans are kept.
void ArrangeTroops(const Request& request, Troops& troops) {
    const Role& role = *request.role;
    // The lineup's heroes come first and the others follow in the order of role.heroes, so the
    // first troop gets the heroes that the player uses.
    std::vector<int> heroes = role.lineup.heroes;
    for (const Hero& hero : role.heroes) {
        if (!std::ranges::count(heroes, hero.id)) heroes.push_back(hero.id);
    }
    std::erase_if(heroes, [&](int hero) { return IsInFormation(request, hero); });
    std::vector<int> beasts;
    for (const Beast& beast : role.beasts) {
        if (beast.level > 0) beasts.push_back(beast.typeId);
    }
    auto nextHero = heroes.begin();
    for (int index = 1; index <= TroopCount; ++index) {
        const auto remainingHeroCount = heroes.end() - nextHero,
                   laterTroopCount = static_cast<std::ptrdiff_t>(TroopCount - index);
        // Leaves one hero for each later troop, but takes at least one while any remain. If a
        // lineup can hold two, four heroes are split 2, 1, 1. With two heroes, 2 - 2 = 0 is raised
        // to 1, so the split is 1, 1, 0.
        const auto count = std::clamp<std::ptrdiff_t>(remainingHeroCount - laterTroopCount,
                                                      std::min<std::ptrdiff_t>(remainingHeroCount, 1), MaxLineupHeroes);
        troops[index].isArranged = true;
        Lineup& lineup = troops[index].lineup;
        lineup.heroes.assign(nextHero, nextHero + count);
        nextHero += count;
        // Beasts repeat if there are fewer than troops: two beasts are given out as first, second,
        // first.
        if (!beasts.empty()) lineup.beast = beasts[static_cast<size_t>(index - 1) % beasts.size()];
    }
}

// Moves the cast plans to the troops of their heroes, since the player may have exchanged troops. A plan stays in its
// place unless another order of the plans names more heroes.
void MoveCastPlansToTheirHeroes(Troops& troops) {
    std::vector<CastPlan> plans;
    for (const auto& [index, troop] : troops) plans.push_back(troop.plan);
    std::vector<size_t> order(plans.size());
    std::iota(order.begin(), order.end(), size_t{0});
    std::vector<size_t> bestOrder = order;
    std::ptrdiff_t mostNamedHeroes = -1;
    do {
        std::ptrdiff_t namedHeroes = 0;
        auto plan = order.begin();
        for (const auto& [index, troop] : troops) {
            const auto& casts = plans[*plan++].casts;
            namedHeroes += std::ranges::count_if(troop.lineup.heroes, [&](int hero) {
                return std::ranges::count(casts, hero, &std::pair<int, int>::second) != 0;
            });
        }
        // A tie keeps the earlier order, and the unchanged one is tried first. The continue still
        // runs the loop condition, which moves on to the next permutation.
        if (namedHeroes <= mostNamedHeroes) continue;
        mostNamedHeroes = namedHeroes;
        bestOrder = order;
    } while (std::ranges::next_permutation(order).found);
    auto plan = bestOrder.begin();
    for (auto& [index, troop] : troops) troop.plan = plans[*plan++];
}

}  // namespace

Troops& GetSavedTroops(const Request& request, TroopPurpose purpose) {
    Troops& troops = request.role->Of<std::map<TroopPurpose, Troops>>()[purpose];
    // The first troop's flag speaks for all, since ArrangeTroops and ReadTroops set it alike in
    // each troop.
    if (troops.empty() || troops.begin()->second.isArranged) ArrangeTroops(request, troops);
    return troops;
}

Troops GetAvailableTroops(const Request& request, TroopPurpose purpose) {
    Troops troops = GetSavedTroops(request, purpose);
    for (auto& [index, troop] : troops) troop.lineup = RemoveFormationHeroes(request, std::move(troop.lineup));
    return troops;
}

void ReadTroops(const Request& request, Troops& troops) {
    // Collected apart from the troops, which stay as they are until the whole request has been
    // read.
    std::map<int, Lineup> lineups;
    std::set<int> heroes;
    const int count = request.Int("tCnt");
    for (int i = 0; i < count; ++i) {
        const std::string suffix = std::to_string(i);
        const int index = request.Int("tIdx" + suffix), heroCount = request.Int("tfCnt" + suffix);
        if (index < 1 || index > TroopCount || heroCount < 0 || heroCount > MaxLineupHeroes) Refuse("阵容信息错误");
        Lineup& lineup = lineups[index];
        lineup.beast = request.Int("tbId" + suffix);
        for (int j = 0; j < heroCount; ++j) {
            const int hero = request.role->GetHero(request.Int("t" + suffix + "fId" + std::to_string(j))).id;
            // One set for all troops, filled before the formation check, so that a duplicate is
            // noticed even if the hero is in the formation.
            if (!heroes.insert(hero).second) Refuse("阵容中有重复的武将");
            if (!IsInFormation(request, hero)) lineup.heroes.push_back(hero);
        }
    }
    if (heroes.empty()) Refuse("请先安排上阵武将");
    for (auto& [index, lineup] : lineups)
        troops[index].lineup = KeepFormationHeroes(request, troops[index].lineup, std::move(lineup));
    for (auto& [index, troop] : troops) troop.isArranged = false;
    // Needs the new lineups, as it matches the plans against them.
    MoveCastPlansToTheirHeroes(troops);
}

void WriteTroops(Body& body, const Troops& troops) {
    body.List(troops, [&](const auto& troop) {
        body.Int(troop.first);
        WriteLineup(body, troop.second.lineup);
    });
}

void WriteCastPlans(Body& body, const Troops& troops) {
    body.Int(troops.size());
    for (const auto& [index, troop] : troops) {
        body.Int(index);
        WriteCastPlan(body, troop.plan);
    }
}

void WriteTroopSummaries(Body& body, Role& lord, const Troops& troops) {
    body.Int(troops.size());
    for (const auto& [index, troop] : troops) {
        body.Short(index).Short(troop.lineup.beast).Int(troop.lineup.heroes.size());
        for (const int hero : troop.lineup.heroes) WriteHeroSummary(body, lord.GetHero(hero));
    }
}

void WriteTroopBattle(const Request& request, Body& body, const Troops& ours, Role& lord, const Troops& theirs) {
    body.Int(lord.id).Int(TroopCount);
    WriteFormationBonus(request, body, *request.role);
    WriteFormationBonus(request, body, lord);
    for (int index = 1; index <= TroopCount; ++index) {
        body.Record([&] {
            // Both sides need all indices from 1 to 3, since at() throws for a missing one.
            const Troop &own = ours.at(index), &other = theirs.at(index);
            WriteTroopFight(request, body, {request.role, own.lineup, own.plan}, {&lord, other.lineup, other.plan});
        });
    }
}

}  // namespace local_server
