/*
 * Loads equipment sets: six equipment ids, each from its own column, and the attribute bonus,
 * which is parsed like that of single equipment pieces.
 */
#include "config/items/SuitConfig.h"

#include "config/ConfigManager.h"
#include "config/Row.h"
#include "config/fighters/Attributes.h"

SuitDataBase ConfigManager::suitData("Configs/suitConfig.json");

void SuitConfig::Read(const Row& row) {
    typeId = row["typeId"];
    equip1Id = row["equip1Id"];
    equip2Id = row["equip2Id"];
    equip3Id = row["equip3Id"];
    equip4Id = row["equip4Id"];
    equip5Id = row["equip5Id"];
    equip6Id = row["equip6Id"];
    suitAttrValueMap = Attributes::Bonus(row);
}
