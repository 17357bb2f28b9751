#include "FighterValues.h"

#include <algorithm>
#include <cmath>
#include <string>

namespace local_server {

namespace {

struct Column {
    std::string first, grown, bonus;  // column names: value at level 1, growth per level, bonus
};

const std::array<Column, 16>& Columns() {
    const auto power = [](const std::string& name) { return Column{"init_" + name, "grow_" + name, name}; };
    const auto flat = [](const std::string& name) { return Column{name, "", name}; };
    static const std::array<Column, 16> columns{
        Column{},
        Column{"init_Hp", "grow_Hp", "hp"},
        power("power_physical"),
        power("armor_physical"),
        flat("crit_physical"),
        flat("resistance_physical"),
        flat("chuantou_physical"),
        power("power_magical"),
        power("armor_magical"),
        flat("crit_magical"),
        flat("resistance_magical"),
        flat("chuantou_magical"),
        flat("dodge"),
        flat("suck_blood"),
        Column{"hpRecovery_changeStage", "", "hp_stageRecovery"},
        flat("cd_reduce"),
    };
    return columns;
}

}  // namespace

// As in the client, the growth of each attribute is rounded (halves to even), so that both show the same power.
void FighterValues::AddGrown(const Row& row, int level, float growRate) {
    for (size_t i = 1; i < of.size(); ++i) {
        const Column& column = Columns()[i];
        const float growth = static_cast<float>(level - 1) * row.Float(column.grown) * growRate;
        of[i] += row.Float(column.first) + std::nearbyint(growth);
    }
}

void FighterValues::AddBonus(const Row& row, int times) {
    for (size_t i = 1; i < of.size(); ++i) of[i] += static_cast<float>(times) * row.Float(Columns()[i].bonus);
}

void FighterValues::Write(Body& body) const {
    for (const size_t i : {2, 3, 4, 5, 6, 7, 8, 9, 10, 11, 13, 12, 15, 1, 14}) body.Int(std::lround(of[i]));
}

FighterValues FighterValues::OfHero(const Tables& tables, const Hero& hero) {
    const Row& row = tables.Find("newFighterConfig", "typeId", hero.typeId);
    FighterValues values;
    values.AddGrown(row, hero.level,
                    std::max(1.0f, tables.Find("fighterStarParameter", "starlvl", hero.star).Float("growRate")));
    for (int stage = 1; stage < hero.stage; ++stage)
        values.AddBonus(tables.Find("suitConfig", "typeId", row.Int("stage" + std::to_string(stage) + "_Suit")));
    for (const EquipSlot& slot : hero.slots)
        if (slot.worn) values.AddBonus(tables.Find("fighterEquipConfig", "typeId", slot.typeId));
    return values;
}

FighterValues FighterValues::OfLord(const Tables& tables, const Role& role) {
    FighterValues values;
    values.AddGrown(tables.Find("lordConfig", "typeId", role.lordTypeId), role.level);
    return values;
}

}  // namespace local_server
