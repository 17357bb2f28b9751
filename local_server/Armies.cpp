#include "Armies.h"

#include <algorithm>
#include <cmath>

#include "BattleSetup.h"
#include "replies/Formation.h"

namespace local_server {

namespace {

void WriteSide(const Request& request, Body& body, const Army& army) {
    const Request his = request.As(*army.lord);
    WriteBonds(his, body, army.lineup);
    WriteSquad(his, body, army.lineup);
    WritePlan(body, army.plan);
}

// The power of a hero, by the same formula as in the client.
float PowerOf(const World& world, const Hero& hero) {
    constexpr float weights[] = {0,    1 / 22.0f, 1,         3.7f,      1 / 15.0f, 1 / 10.0f, 1 / 10.0f, 1,
                                 3.7f, 1 / 15.0f, 1 / 10.0f, 1 / 10.0f, 1 / 15.0f, 1 / 10.0f, 1 / 20.0f, 0};
    const FighterValues values = FighterValues::OfHero(world.tables, hero);
    float power = 0;
    for (size_t i = 0; i < values.of.size(); ++i) power += weights[i] * values.of[i];
    for (const Skill& skill : hero.skills) power += static_cast<float>(skill.level * (skill.slot <= 2 ? 10 : 6));
    return power;
}

}  // namespace

Plan ReadPlan(const Request& request) {
    Plan plan{.isMade = true};
    const int count = request.Int("skCnt");
    for (int i = 0; i < count; ++i) {
        const std::string index = std::to_string(i);
        plan.casts.emplace_back(request.Int("skPt" + index), request.role->GetHero(request.Int("skFid" + index)).id);
    }
    return plan;
}

void WritePlan(Body& body, const Plan& plan) {
    body.Short(plan.isMade);
    if (!plan.isMade) return;
    body.Int(plan.casts.size());
    for (const auto& [priority, hero] : plan.casts) body.Short(priority).Int(hero);
}

Lineup ReadAttackers(const Request& request) {
    const Lineup lineup = ReadLineup(request);
    if (lineup.heroes.empty()) Refuse("请先安排上阵武将");
    return lineup;
}

Lineup WithoutFormation(const Request& request, Lineup lineup) {
    std::erase_if(lineup.heroes, [&](int hero) { return IsInFormation(request, hero); });
    return lineup;
}

void WriteFormationBonus(const Request& request, Body& body, Role& lord) {
    FormationBonus(request.As(lord)).Write(body);
}

void WriteFight(const Request& request, Body& body, const Army& ours, const Army& theirs) {
    for (const Army* side : {&ours, &theirs}) {
        WriteFormationBonus(request, body, *side->lord);
        WriteSide(request, body, *side);
    }
}

void WriteBout(const Request& request, Body& body, const Army& ours, const Army& theirs) {
    WriteSide(request, body, ours);
    WriteSide(request, body, theirs);
}

void WriteBrief(Body& body, const Hero& hero) {
    body.Short(hero.typeId).Short(hero.level).Short(hero.star).Short(hero.stage);
}

void WriteArmy(const Request& request, Body& body, const Army& army) {
    Role& lord = *army.lord;
    body.Text(lord.nickname).Text(lord.icon).Short(lord.level);
    body.Int(PowerOf(request.world, lord, army.lineup));
    body.List(army.lineup.heroes, [&](int id) { WriteBrief(body, lord.GetHero(id)); });
}

int PowerOf(const World& world, Role& lord, const Lineup& lineup) {
    float power = 0;
    for (const int id : lineup.heroes) power += PowerOf(world, lord.GetHero(id));
    if (const Beast* beast = BeastIn(world, lord, lineup)) {
        const int stage = world.tables.Find("beastConfig", "typeId", beast->typeId).Int("stage");
        power += static_cast<float>(beast->level * 35) * (0.8f + 0.2f * static_cast<float>(stage));
    }
    return static_cast<int>(std::lround(power));
}

}  // namespace local_server
