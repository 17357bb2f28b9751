/*
 * Converts attribute columns of a row into a FighterAttrMap. Three lists pair each attribute with
 * its column name, and two shared readers walk such a list, one for whole numbers and one for
 * fractions. The public functions only choose a list and a reader, so a new column is added in a
 * list alone.
 */
#include "config/fighters/Attributes.h"

#include <span>
#include <string_view>

#include "config/Row.h"

using enum FighterAttrEnum;

struct AttributeCell {
    FighterAttrEnum type;
    std::string_view key;
};

// Serves both Bonus and ReadBonusPerLevel, so an entry added here is read by both.
static constexpr AttributeCell BonusCells[] = {
    {Hp, "hp"},
    {Power_physical, "power_physical"},
    {Armor_physical, "armor_physical"},
    {Crit_physical, "crit_physical"},
    {Resistance_physical, "resistance_physical"},
    {Chuantou_physical, "chuantou_physical"},
    {Power_magical, "power_magical"},
    {Armor_magical, "armor_magical"},
    {Crit_magical, "crit_magical"},
    {Resistance_magical, "resistance_magical"},
    {Chuantou_magical, "chuantou_magical"},
    {Suck_blood, "suck_blood"},
    {Dodge, "dodge"},
    {Skill_CD_Reduce, "cd_reduce"},
    {HpRecovery_changeStage, "hp_stageRecovery"},
};

// Column names differ from the bonus list even for the same attribute: Hp comes from "init_Hp"
// here and from "hp" there.
static constexpr AttributeCell InitialCells[] = {
    {Hp, "init_Hp"},
    {Armor_physical, "init_armor_physical"},
    {Power_physical, "init_power_physical"},
    {Resistance_physical, "resistance_physical"},
    {Crit_physical, "crit_physical"},
    {Chuantou_physical, "chuantou_physical"},
    {Armor_magical, "init_armor_magical"},
    {Power_magical, "init_power_magical"},
    {Resistance_magical, "resistance_magical"},
    {Crit_magical, "crit_magical"},
    {Chuantou_magical, "chuantou_magical"},
    {Dodge, "dodge"},
    {HpRecovery_changeStage, "hpRecovery_changeStage"},
    {HealMulty, "healMulty"},
    {Skill_CD_Reduce, "cd_reduce"},
    {Suck_blood, "suck_blood"},
};

// Attributes outside this list get no entry, and Get returns 0 for them, so they don't grow with
// the level.
static constexpr AttributeCell GrowthCells[] = {
    {Hp, "grow_Hp"},
    {Armor_physical, "grow_armor_physical"},
    {Power_physical, "grow_power_physical"},
    {Armor_magical, "grow_armor_magical"},
    {Power_magical, "grow_power_magical"},
};

static FighterAttrMap ReadIntegers(const Row& row, std::span<const AttributeCell> cells) {
    FighterAttrMap map;
    // Entries are appended in list order, and comparing two maps depends on that order. Maps from
    // different lists can be unequal although they hold the same values.
    for (const auto& [type, key] : cells) map[type] = static_cast<float>(row[key].Int());
    return map;
}

static FighterAttrMap ReadFractions(const Row& row, std::span<const AttributeCell> cells) {
    FighterAttrMap map;
    // Converts the cell straight to float without Int, since an increase per level can be below 1.
    for (const auto& [type, key] : cells) map[type] = row[key];
    return map;
}

FighterAttrMap Attributes::Bonus(const Row& row) {
    return ReadIntegers(row, BonusCells);
}
FighterAttrMap Attributes::ReadBonusPerLevel(const Row& row) {
    return ReadFractions(row, BonusCells);
}
FighterAttrMap Attributes::ReadBaseValues(const Row& row) {
    return ReadIntegers(row, InitialCells);
}
FighterAttrMap Attributes::ReadGrowthPerLevel(const Row& row) {
    return ReadFractions(row, GrowthCells);
}
