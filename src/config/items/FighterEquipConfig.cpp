/*
 * Loads hero equipment by reading the common item fields first and then overriding some of them.
 */
#include "config/items/FighterEquipConfig.h"

#include "config/ConfigManager.h"
#include "config/Row.h"
#include "config/fighters/Attributes.h"

FighterEquipDataBase ConfigManager::fighterEquipData("Configs/fighterEquipConfig.json");

void FighterEquipConfig::Read(const Row& row) {
    ItemConfig::Read(row);
    // This column is spelled differently from the item's typeID column, so the id must be read
    // again before the icon is derived from it.
    typeID = row["typeId"];
    icon = std::to_string(typeID);
    type = ItemType::Equip;
    rare = row["rare"];
    requireLv = row["requireLevel"];
    canFumo = row["canFumo"];
    attrValueMap = Attributes::Bonus(row);
}
