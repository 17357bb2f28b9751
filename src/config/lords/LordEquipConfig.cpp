/*
 * Fills the lord equipment table from JSON rows and looks entries up by id. Two item fields have
 * no cell of their own: the icon is named after the type id, and the item type is fixed.
 */
#include "config/lords/LordEquipConfig.h"

#include "config/ConfigManager.h"
#include "config/Row.h"
#include "config/fighters/Attributes.h"
#include "platform/base/Log.h"

LordEquipConfigDataBase ConfigManager::lordEquipData("Configs/lordEquipConfig.json");

void LordEquipConfig::Read(const Row& row) {
    typeID = row["typeId"];
    name = row["name"];
    price = row["price"];
    desc = row["desc"];
    // Must follow the read of typeID: id 1203 gives the icon "1203".
    icon = std::to_string(typeID);
    type = ItemType::LordEquip;
    compoundFomularID = row["compoundFomularID"];
    relatedItem = row["relatedItem"];
    nextEquipTypeId = row["nextEquipTypeId"];
    levelToNextStage = row["levelToNextStage"];
    growAttrValueMap = Attributes::Bonus(row);
    // Bonus assigns the whole map, so the two mana entries have to be set after it or they would
    // be lost.
    growAttrValueMap[FighterAttrEnum::Init_mana] = static_cast<float>(row["init_Mana"].Int());
    growAttrValueMap[FighterAttrEnum::Mana_changeStageRecovery] = row["mana_recover_changeStage"];
}

const LordEquipConfig* LordEquipConfigDataBase::GetConfigByID(int id) const {
    const LordEquipConfig* config = configMap.Find(id);
    // An unknown id is logged and gives null, so callers must check the result.
    if (!config) Log::Error("no such lord equip config id:" + std::to_string(id));
    return config;
}
