#include "Troops.h"

#include <algorithm>
#include <set>

#include "Records.h"
#include "replies/Formation.h"

namespace local_server {

namespace {

constexpr int TroopCount = 3, MaxHeroes = 4;

// Distributes the role's heroes among three troops, best first. Each troop gets at least one hero if there are enough.
Troops Arrange(const Request& request) {
    const Role& role = *request.role;
    std::vector<int> heroes = role.lineup.heroes;
    for (const Hero& hero : role.heroes) {
        if (!std::ranges::count(heroes, hero.id)) heroes.push_back(hero.id);
    }
    std::erase_if(heroes, [&](int hero) { return IsInFormation(request, hero); });
    std::vector<int> beasts;
    for (const Beast& beast : role.beasts) {
        if (beast.level > 0) beasts.push_back(beast.typeId);
    }
    Troops troops;
    auto next = heroes.begin();
    for (int index = 1; index <= TroopCount; ++index) {
        const auto left = heroes.end() - next, later = static_cast<std::ptrdiff_t>(TroopCount - index);
        const auto count = std::clamp<std::ptrdiff_t>(left - later, std::min<std::ptrdiff_t>(left, 1), MaxHeroes);
        Lineup& lineup = troops[index].lineup;
        lineup.heroes.assign(next, next + count);
        next += count;
        if (!beasts.empty()) lineup.beast = beasts[static_cast<size_t>(index - 1) % beasts.size()];
    }
    return troops;
}

}  // namespace

Troops& TroopsOf(const Request& request, TroopPurpose purpose) {
    Troops& troops = request.role->Of<std::map<TroopPurpose, Troops>>()[purpose];
    if (troops.empty()) troops = Arrange(request);
    for (auto& [index, troop] : troops) troop.lineup = WithoutFormation(request, std::move(troop.lineup));
    return troops;
}

void ReadTroops(const Request& request, Troops& troops) {
    std::map<int, Lineup> lineups;
    std::set<int> heroes;
    const int count = request.Int("tCnt");
    for (int i = 0; i < count; ++i) {
        const std::string number = std::to_string(i);
        const int index = request.Int("tIdx" + number), size = request.Int("tfCnt" + number);
        if (index < 1 || index > TroopCount || size < 0 || size > MaxHeroes) Refuse("阵容信息错误");
        Lineup& lineup = lineups[index];
        lineup.beast = request.Int("tbId" + number);
        for (int j = 0; j < size; ++j) {
            const int hero = request.role->GetHero(request.Int("t" + number + "fId" + std::to_string(j))).id;
            if (!heroes.insert(hero).second) Refuse("阵容中有重复的武将");
            if (!IsInFormation(request, hero)) lineup.heroes.push_back(hero);
        }
    }
    if (heroes.empty()) Refuse("请先安排上阵武将");
    for (auto& [index, lineup] : lineups) troops[index].lineup = std::move(lineup);
}

void WriteTroops(Body& body, const Troops& troops) {
    body.List(troops, [&](const auto& troop) {
        body.Int(troop.first);
        WriteLineup(body, troop.second.lineup);
    });
}

void WritePlans(Body& body, const Troops& troops) {
    body.Int(troops.size());
    for (const auto& [index, troop] : troops) {
        body.Int(index);
        WritePlan(body, troop.plan);
    }
}

void WriteTargetTroops(Body& body, Role& lord, const Troops& troops) {
    body.Int(troops.size());
    for (const auto& [index, troop] : troops) {
        body.Short(index).Short(troop.lineup.beast).Int(troop.lineup.heroes.size());
        for (const int hero : troop.lineup.heroes) WriteBrief(body, lord.GetHero(hero));
    }
}

void WriteTroopBattle(const Request& request, Body& body, const Troops& ours, Role& lord, const Troops& theirs) {
    body.Int(lord.id).Int(TroopCount);
    WriteFormationBonus(request, body, *request.role);
    WriteFormationBonus(request, body, lord);
    for (int index = 1; index <= TroopCount; ++index) {
        const Troop& own = ours.at(index);
        const Troop& other = theirs.at(index);
        body.Record([&] {
            WriteBout(request, body, {request.role, own.lineup, own.plan}, {&lord, other.lineup, other.plan});
        });
    }
}

}  // namespace local_server
