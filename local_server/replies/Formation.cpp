// The formation: each slot has a bonus and a hero, who can't be in a lineup.
#include "replies/Formation.h"
#include "replies/Guides.h"

#include <algorithm>
#include <map>

#include "Records.h"
#include "replies/Heroes.h"

namespace local_server {

namespace {

constexpr int ExpOfLesson = 20;

struct FormationSlot {
    int favourite = 0;  // hero type that gets the full bonus
    int bonus = 0;
    int hero = 0;  // id of the hero in the slot
};

struct Formation {
    int level = 1;
    int exp = 0;
    std::map<int, FormationSlot> slots;
};

void Reroll(World& world, FormationSlot& slot) {
    slot.favourite = AnyHero(world);
    slot.bonus = 10 + static_cast<int>(world.random() % 41);
}

// Returns the role's formation, after adding the slots that the formation's level unlocks.
Formation& FormationOf(const Request& request) {
    Formation& formation = request.role->Of<Formation>();
    for (const auto& [index, row] : request.world.tables.Get("ZhenFaSlotConfig", "Index")) {
        if (row.Int("RequireLv") > formation.level || formation.slots.contains(index)) continue;
        Reroll(request.world, formation.slots[index]);
    }
    return formation;
}

FormationSlot& SlotOf(const Request& request) {
    auto& slots = FormationOf(request).slots;
    const auto slot = slots.find(request.Int("slotIndex"));
    if (slot == slots.end()) Refuse("该栏位还未解锁");
    return slot->second;
}

void WriteSlot(const Request& request, Body& body, int index, const FormationSlot& slot) {
    const Row& row = request.world.tables.Find("ZhenFaSlotConfig", "Index", index);
    body.Int(index).Short(1).Short(slot.favourite).Short(row.Int("AddAttrType")).Int(slot.bonus).Short(slot.hero == 0);
    if (slot.hero != 0) body.Int(slot.hero).Short(request.role->GetHero(slot.hero).typeId);
}

void WriteSlots(const Request& request, Body& body) {
    body.List(FormationOf(request).slots, [&](const auto& slot) { WriteSlot(request, body, slot.first, slot.second); });
}

}  // namespace

FighterValues FormationBonus(const Request& request) {
    const Formation& formation = FormationOf(request);
    FighterValues values;
    values.AddBonus(request.world.tables.Find("ZhenFaConfig", "lv", formation.level));
    for (const auto& [index, slot] : formation.slots) {
        const int attribute = request.world.tables.Find("ZhenFaSlotConfig", "Index", index).Int("AddAttrType");
        if (slot.hero != 0) values.of.at(attribute) += static_cast<float>(slot.bonus);
    }
    return values;
}

bool IsInFormation(const Request& request, int heroId) {
    return std::ranges::any_of(FormationOf(request).slots,
                               [&](const auto& slot) { return slot.second.hero == heroId; });
}

static const Guide formationOpens(18);

static const Reply formation(1260, [](Request& request, Body& body) {
    const Formation& formation = FormationOf(request);
    body.Int(formation.level).Int(formation.exp);
    WriteSlots(request, body);
});

static const Reply changeHero(1261, [](Request& request, Body& body) {
    FormationSlot& slot = SlotOf(request);
    const int hero = request.Int("empty") ? 0 : request.role->GetHero(request.Int("fighterId")).id;
    if (hero != 0 && IsInFormation(request, hero)) Refuse("该武将已在阵法中");
    slot.hero = hero;
    std::erase(request.role->lineup.heroes, hero);
    WriteSlot(request, body, request.Int("slotIndex"), slot);
});

static const Reply rerollSlot(1262, [](Request& request, Body& body) {
    FormationSlot& slot = SlotOf(request);
    const Tables& tables = request.world.tables;
    auto costs = tables.Parameter(95).Pairs("datanum");
    if (!request.role->Has(costs)) costs = {{Diamond, tables.Parameter(100).Int("datanum")}};
    const std::vector<Change> paid = request.role->Pay(costs);
    Reroll(request.world, slot);
    WriteSlot(request, body, request.Int("slotIndex"), slot);
    WriteChanges(body, paid);
});

static const Reply trainFormation(1263, [](Request& request, Body& body) {
    Formation& formation = FormationOf(request);
    const Row& row = request.world.tables.Find("ZhenFaConfig", "lv", formation.level);
    if (row.Int("isLast") || row.cells.empty()) Refuse("阵法已达到最高等级");
    const std::vector<Change> paid = request.role->Pay(row.Pairs("lvUpCost"));
    formation.exp += ExpOfLesson;
    const bool levelUp = formation.exp >= row.Int("expToNextLv");
    if (levelUp) {
        formation.exp -= row.Int("expToNextLv");
        ++formation.level;
    }
    body.Int(formation.level).Int(formation.exp).Short(levelUp);
    if (levelUp) WriteSlots(request, body);
    WriteChanges(body, paid);
});

}  // namespace local_server
