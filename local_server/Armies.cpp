#include "Armies.h"

#include <algorithm>
#include <cmath>

#include "BattleSetup.h"
#include "Records.h"
#include "replies/Formation.h"

namespace local_server {

namespace {

int RoundHalfToEven(float value) {
    return static_cast<int>(std::nearbyint(value));  // halves to even
}

void WriteBattleSide(const Request& request, Body& body, const Army& army) {
    const Request lordRequest = request.OnBehalfOf(*army.lord);
    WriteActiveBonds(lordRequest, body, army.lineup);
    WriteLordAndHeroes(lordRequest, body, army.lineup);
    WriteCastPlan(body, army.plan);
}

// The power of a hero. The client computes and rounds it in the same order, so that both show the same number.
int HeroPower(const World& world, const Hero& hero) {
    const auto values = FighterValues::OfHero(world.tables, hero).valuesByAttribute;
    int specialSkillLevels = 0, normalSkillLevels = 0;
    for (const Skill& skill : hero.skills) {
        if (skill.typeId != 0) (skill.slot <= 2 ? specialSkillLevels : normalSkillLevels) += skill.level;
    }
    float power = values[1] / 22 + values[2];
    power += values[7];
    power += (values[3] + values[8]) * 3.7f;
    power += (values[4] + values[9] + values[12]) / 15;
    power += (values[13] + (values[5] + (values[6] + values[11] + values[10]))) / 10;
    power = values[14] / 20 + power;
    return RoundHalfToEven(power + static_cast<float>(specialSkillLevels * 10) +
                           static_cast<float>(normalSkillLevels * 6));
}

}  // namespace

CastPlan ReadCastPlan(const Request& request) {
    CastPlan plan{.isDefined = true};
    const int count = request.Int("skCnt");
    for (int i = 0; i < count; ++i) {
        const std::string index = std::to_string(i);
        plan.casts.emplace_back(request.Int("skPt" + index), request.role->GetHero(request.Int("skFid" + index)).id);
    }
    return plan;
}

void WriteCastPlan(Body& body, const CastPlan& plan) {
    body.Short(plan.isDefined);
    if (!plan.isDefined) return;
    body.Int(plan.casts.size());
    for (const auto& [priority, hero] : plan.casts) body.Short(priority).Int(hero);
}

Lineup ReadAttackLineup(const Request& request) {
    const Lineup lineup = ReadLineup(request);
    if (lineup.heroes.empty()) Refuse("请先安排上阵武将");
    return lineup;
}

Lineup RemoveFormationHeroes(const Request& request, Lineup lineup) {
    std::erase_if(lineup.heroes, [&](int hero) { return IsInFormation(request, hero); });
    return lineup;
}

Lineup KeepFormationHeroes(const Request& request, const Lineup& savedLineup, Lineup newLineup) {
    for (const int hero : savedLineup.heroes) {
        if (IsInFormation(request, hero) && std::ssize(newLineup.heroes) < MaxLineupHeroes)
            newLineup.heroes.push_back(hero);
    }
    return newLineup;
}

void WriteFormationBonus(const Request& request, Body& body, Role& lord) {
    GetFormationBonus(request.OnBehalfOf(lord)).record.Write(body);
}

void WriteLordBattle(const Request& request, Body& body, const Army& ours, const Army& theirs) {
    for (const Army* side : {&ours, &theirs}) {
        WriteFormationBonus(request, body, *side->lord);
        WriteBattleSide(request, body, *side);
    }
}

void WriteTroopFight(const Request& request, Body& body, const Army& ours, const Army& theirs) {
    WriteBattleSide(request, body, ours);
    WriteBattleSide(request, body, theirs);
}

void WriteHeroSummary(Body& body, const Hero& hero) {
    body.Short(hero.typeId).Short(hero.level).Short(hero.star).Short(hero.stage);
}

void WriteArmySummary(const Request& request, Body& body, const Army& army) {
    Role& lord = *army.lord;
    body.Text(lord.nickname).Text(lord.icon).Short(lord.level);
    body.Int(LineupPower(request.world, lord, army.lineup));
    body.List(army.lineup.heroes, [&](int id) { WriteHeroSummary(body, lord.GetHero(id)); });
}

int LineupPower(const World& world, Role& lord, const Lineup& lineup) {
    int power = 0;
    for (const int id : lineup.heroes) power += HeroPower(world, lord.GetHero(id));
    if (const Beast* beast = FindLineupBeast(world, lord, lineup)) {
        const int stage = world.tables.Find("beastConfig", "typeId", beast->typeId).Int("stage");
        power += RoundHalfToEven(static_cast<float>(beast->level * 35) * (static_cast<float>(stage) * 0.2f + 0.8f));
    }
    return power;
}

bool DoesAttackerWin(World& world, int attackerPower, int defenderPower) {
    const float randomFactor = std::uniform_real_distribution<float>(0.85f, 1.15f)(world.random);
    return randomFactor * static_cast<float>(attackerPower) > static_cast<float>(defenderPower);
}

}  // namespace local_server
