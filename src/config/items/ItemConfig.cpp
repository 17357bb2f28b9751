/*
 * Loads the item table and serves as the common lookup for items and hero equipment.
 */
#include "config/items/ItemConfig.h"

#include "config/ConfigManager.h"
#include "config/Row.h"
#include "config/items/FighterEquipConfig.h"

ItemDataBase ConfigManager::itemData("Configs/itemConfig.json");

// Tests an inclusive range, 1000 to 1004, so a new currency must lie within it or move its bounds.
bool ItemConfig::IsCurrencyType(int id) {
    return id >= static_cast<int>(CurrencyType::Gold) && id <= static_cast<int>(CurrencyType::YunTie);
}

void ItemConfig::Read(const Row& row) {
    typeID = row["typeID"];
    price = row["price"];
    name = row["name"];
    desc = row["desc"];
    icon = row["icon"];
    produceDesc = row["produceDesc"];
    type = row["type"];
    itemUseType = row["usetype"];
    useValue = row["usevalue"];
    compoundFomularID = row["compoundFomularID"];
    relatedItem = row["relatedItem"];
    produceFrom = row["produceFrom"];
}

// If both tables contain the id, the item wins. Returns null if neither does.
const ItemConfig* ItemDataBase::GetConfigByID(int id) const {
    if (const ItemConfig* item = configMap.Find(id)) return item;
    return ConfigManager::fighterEquipData.GetConfigByID(id);
}
