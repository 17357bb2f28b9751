/*
 * Loads the formation's levels and slots, and maps a slot's stage to its color and border sprite.
 */
#include "config/fighters/ZhenFaConfig.h"

#include "app/texts/ColorData.h"
#include "config/ConfigManager.h"
#include "config/Row.h"
#include "config/fighters/Attributes.h"

ZhenFaConfigDataBase ConfigManager::ZhenFaConfig("Configs/ZhenFaConfig.json");
ZhenFaSlotConfigDataBase ConfigManager::ZhenFaSlotConfig("Configs/ZhenFaSlotConfig.json");

void ZhenFaConfig::Read(const Row& row) {
    lv = row["lv"];
    name = row["name"];
    icon = row["icon"];
    slotCnt = row["slotCnt"];
    expToNextLv = row["expToNextLv"];
    upLvNeedList = row["lvUpCost"];
    // Only the number 1 marks the last level; any other value leaves LastLv false.
    LastLv = row["isLast"].Int() == 1;

    // Attributes are shown in the order of their enum, which differs from the order of the columns.
    const FighterAttrMap bonus = Attributes::Bonus(row);
    for (int number = 1; number <= static_cast<int>(FighterAttrEnum::MaxHp); ++number) {
        const auto type = static_cast<FighterAttrEnum>(number);
        // Skipping values of 0 or less keeps AttrMap limited to real bonuses, so code that lists
        // it shows no empty entries.
        if (bonus.Get(type) > 0) AttrMap[type] = bonus.Get(type);
    }
}

void ZhenFaSlotConfig::Read(const Row& row) {
    Index = row["Index"];
    Name = row["Name"];
    AddAttrType = row["AddAttrType"];
    RequireLv = row["RequireLv"];
}

// Stage 1 and unknown stages get the default Color, matching the default border in GetStageSpName.
// Keep the cases of both methods in step, or color and border will disagree.
Color ZhenFaSlotConfig::GetStageColor(int stage) {
    switch (stage) {
        case 2: return Color{0, 1, 0};
        case 3: return ColorData::BlueColor;
        case 4: return ColorData::PurpleColor;
        default: return Color{};
    }
}

std::string ZhenFaSlotConfig::GetStageSpName(int stage) {
    switch (stage) {
        case 2: return "stageBorder_3";
        case 3: return "stageBorder_6";
        case 4: return "stageBorder_9";
        default: return "stageBorder_1";
    }
}
