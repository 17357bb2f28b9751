// The formation: each slot has a bonus and a hero, who can't be in a lineup.
#include "replies/Formation.h"
#include "replies/Guides.h"

#include <algorithm>
#include <map>

#include "Records.h"
#include "replies/Heroes.h"

namespace local_server {

namespace {

constexpr int ExpPerTraining = 20;

struct FormationSlot {
    int bonus = 0;
    int heroId = 0;
};

struct Formation {
    int level = 1;
    int exp = 0;
    std::map<int, FormationSlot> slots;
};

void RerollSlotBonus(World& world, FormationSlot& slot) {
    slot.bonus = 10 + static_cast<int>(world.random() % 41);
}

// Returns the role's formation, after adding the slots that the formation's level unlocks.
Formation& GetFormation(const Request& request) {
    Formation& formation = request.role->Of<Formation>();
    for (const auto& [index, row] : request.world.tables.Get("ZhenFaSlotConfig", "Index")) {
        if (row.Int("RequireLv") > formation.level || formation.slots.contains(index)) continue;
        RerollSlotBonus(request.world, formation.slots[index]);
    }
    return formation;
}

FormationSlot& FindRequestedSlot(const Request& request) {
    auto& slots = GetFormation(request).slots;
    const auto slot = slots.find(request.Int("slotIndex"));
    if (slot == slots.end()) Refuse("该栏位还未解锁");
    return slot->second;
}

void WriteFormationSlot(const Request& request, Body& body, int index, const FormationSlot& slot) {
    const Row& row = request.world.tables.Find("ZhenFaSlotConfig", "Index", index);
    constexpr int NoPreferredHeroType = 0;  // every hero gives the full bonus
    body.Int(index)
        .Short(1)
        .Short(NoPreferredHeroType)
        .Short(row.Int("AddAttrType"))
        .Int(slot.bonus)
        .Short(slot.heroId == 0);
    if (slot.heroId != 0) body.Int(slot.heroId).Short(request.role->GetHero(slot.heroId).typeId);
}

void WriteFormationSlots(const Request& request, Body& body) {
    body.List(GetFormation(request).slots,
              [&](const auto& slot) { WriteFormationSlot(request, body, slot.first, slot.second); });
}

}  // namespace

FormationBonus GetFormationBonus(const Request& request) {
    constexpr size_t HealthAttributes[] = {1, 14};  // health, and its recovery between stages
    const Formation& formation = GetFormation(request);
    FormationBonus bonus;
    auto& values = bonus.record.valuesByAttribute;
    bonus.record.AddBonus(request.world.tables.Find("ZhenFaConfig", "lv", formation.level));
    for (const auto& [index, slot] : formation.slots) {
        const int attribute = request.world.tables.Find("ZhenFaSlotConfig", "Index", index).Int("AddAttrType");
        if (slot.heroId != 0) values.at(attribute) += static_cast<float>(slot.bonus);
    }
    for (const size_t attribute : HealthAttributes)
        std::swap(bonus.health.valuesByAttribute[attribute], values[attribute]);
    return bonus;
}

std::vector<int> FormationHeroTypes(const Request& request) {
    std::vector<int> heroTypes;
    for (const auto& [index, slot] : GetFormation(request).slots)
        if (slot.heroId != 0) heroTypes.push_back(request.role->GetHero(slot.heroId).typeId);
    return heroTypes;
}

bool IsInFormation(const Request& request, int heroId) {
    return std::ranges::any_of(GetFormation(request).slots,
                               [&](const auto& slot) { return slot.second.heroId == heroId; });
}

static const Guide formationGuide(18);

static const Reply formationInfo(1260, [](Request& request, Body& body) {
    const Formation& formation = GetFormation(request);
    body.Int(formation.level).Int(formation.exp);
    WriteFormationSlots(request, body);
});

static const Reply changeFormationHero(1261, [](Request& request, Body& body) {
    FormationSlot& slot = FindRequestedSlot(request);
    const int hero = request.Int("empty") ? 0 : request.role->GetHero(request.Int("fighterId")).id;
    if (hero != 0 && IsInFormation(request, hero)) Refuse("该武将已在阵法中");
    slot.heroId = hero;
    std::erase(request.role->lineup.heroes, hero);
    WriteFormationSlot(request, body, request.Int("slotIndex"), slot);
});

static const Reply rerollFormationSlot(1262, [](Request& request, Body& body) {
    FormationSlot& slot = FindRequestedSlot(request);
    const Tables& tables = request.world.tables;
    auto costs = tables.FindGameParameter(95).Pairs("datanum");
    if (!request.role->HasItems(costs)) costs = {{Diamond, tables.FindGameParameter(100).Int("datanum")}};
    const std::vector<ItemChange> paid = request.role->PayItems(costs);
    RerollSlotBonus(request.world, slot);
    WriteFormationSlot(request, body, request.Int("slotIndex"), slot);
    WriteItemChanges(body, paid);
});

static const Reply trainFormation(1263, [](Request& request, Body& body) {
    Formation& formation = GetFormation(request);
    const Row& row = request.world.tables.Find("ZhenFaConfig", "lv", formation.level);
    if (row.Int("isLast") || row.cells.empty()) Refuse("阵法已达到最高等级");
    const std::vector<ItemChange> paid = request.role->PayItems(row.Pairs("lvUpCost"));
    formation.exp += ExpPerTraining;
    const bool hasLevelUp = formation.exp >= row.Int("expToNextLv");
    if (hasLevelUp) {
        formation.exp -= row.Int("expToNextLv");
        ++formation.level;
    }
    body.Int(formation.level).Int(formation.exp).Short(hasLevelUp);
    if (hasLevelUp) WriteFormationSlots(request, body);
    WriteItemChanges(body, paid);
});

}  // namespace local_server
