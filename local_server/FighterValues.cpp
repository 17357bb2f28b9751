#include "FighterValues.h"

#include <algorithm>
#include <cmath>
#include <string>

namespace local_server {

namespace {

struct AttributeColumns {
    std::string initialColumn, growthColumn, bonusColumn;  // column names: value at level 1, growth per level, bonus
};

const std::array<AttributeColumns, 16>& ColumnsByAttribute() {
    const auto growingAttribute = [](const std::string& name) {
        return AttributeColumns{"init_" + name, "grow_" + name, name};
    };
    const auto constantAttribute = [](const std::string& name) { return AttributeColumns{name, "", name}; };
    static const std::array<AttributeColumns, 16> columns{
        AttributeColumns{},
        AttributeColumns{"init_Hp", "grow_Hp", "hp"},
        growingAttribute("power_physical"),
        growingAttribute("armor_physical"),
        constantAttribute("crit_physical"),
        constantAttribute("resistance_physical"),
        constantAttribute("chuantou_physical"),
        growingAttribute("power_magical"),
        growingAttribute("armor_magical"),
        constantAttribute("crit_magical"),
        constantAttribute("resistance_magical"),
        constantAttribute("chuantou_magical"),
        constantAttribute("dodge"),
        constantAttribute("suck_blood"),
        AttributeColumns{"hpRecovery_changeStage", "", "hp_stageRecovery"},
        constantAttribute("cd_reduce"),
    };
    return columns;
}

}  // namespace

// As in the client, the growth of each attribute is rounded (halves to even), so that both show the same power.
void FighterValues::AddBaseAndGrowth(const Row& row, int level, float growRate) {
    for (size_t i = 1; i < valuesByAttribute.size(); ++i) {
        const AttributeColumns& column = ColumnsByAttribute()[i];
        const float growth = static_cast<float>(level - 1) * row.Float(column.growthColumn) * growRate;
        valuesByAttribute[i] += row.Float(column.initialColumn) + std::nearbyint(growth);
    }
}

void FighterValues::AddBonus(const Row& row) {
    for (size_t i = 1; i < valuesByAttribute.size(); ++i)
        valuesByAttribute[i] += row.Float(ColumnsByAttribute()[i].bonusColumn);
}

void FighterValues::Add(const FighterValues& other) {
    for (size_t i = 1; i < valuesByAttribute.size(); ++i) valuesByAttribute[i] += other.valuesByAttribute[i];
}

void FighterValues::Write(Body& body) const {
    for (const size_t i : {2, 3, 4, 5, 6, 7, 8, 9, 10, 11, 13, 12, 15, 1, 14})
        body.Int(std::lround(valuesByAttribute[i]));
}

FighterValues FighterValues::OfHero(const Tables& tables, const Hero& hero) {
    const Row& row = tables.Find("newFighterConfig", "typeId", hero.typeId);
    FighterValues values;
    values.AddBaseAndGrowth(
        row, hero.level, std::max(1.0f, tables.Find("fighterStarParameter", "starlvl", hero.star).Float("growRate")));
    for (int stage = 1; stage < hero.stage; ++stage)
        values.AddBonus(tables.Find("suitConfig", "typeId", row.Int("stage" + std::to_string(stage) + "_Suit")));
    for (const EquipSlot& slot : hero.slots)
        if (slot.isWorn) values.AddBonus(tables.Find("fighterEquipConfig", "typeId", slot.typeId));
    return values;
}

FighterValues FighterValues::OfLord(const Tables& tables, const Role& role) {
    FighterValues values;
    values.AddBaseAndGrowth(tables.Find("lordConfig", "typeId", role.lordTypeId), role.level);
    return values;
}

}  // namespace local_server
