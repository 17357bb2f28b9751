#include "Armies.h"

#include <algorithm>
#include <cmath>

#include "BattleSetup.h"
#include "replies/Formation.h"

namespace local_server {

namespace {

int Rounded(float value) {
    return static_cast<int>(std::nearbyint(value));  // halves to even
}

void WriteSide(const Request& request, Body& body, const Army& army) {
    const Request his = request.As(*army.lord);
    WriteBonds(his, body, army.lineup);
    WriteSquad(his, body, army.lineup);
    WritePlan(body, army.plan);
}

// The power of a hero. The client computes and rounds it in the same order, so that both show the same number.
int PowerOf(const World& world, const Hero& hero) {
    const auto values = FighterValues::OfHero(world.tables, hero).of;
    int special = 0, normal = 0;
    for (const Skill& skill : hero.skills) {
        if (skill.typeId != 0) (skill.slot <= 2 ? special : normal) += skill.level;
    }
    float power = values[1] / 22 + values[2];
    power += values[7];
    power += (values[3] + values[8]) * 3.7f;
    power += (values[4] + values[9] + values[12]) / 15;
    power += (values[13] + (values[5] + (values[6] + values[11] + values[10]))) / 10;
    power = values[14] / 20 + power;
    return Rounded(power + static_cast<float>(special * 10) + static_cast<float>(normal * 6));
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
    int power = 0;
    for (const int id : lineup.heroes) power += PowerOf(world, lord.GetHero(id));
    if (const Beast* beast = BeastIn(world, lord, lineup)) {
        const int stage = world.tables.Find("beastConfig", "typeId", beast->typeId).Int("stage");
        power += Rounded(static_cast<float>(beast->level * 35) * (static_cast<float>(stage) * 0.2f + 0.8f));
    }
    return power;
}

}  // namespace local_server
