/*
 * Loads the offers by typeId, each with its price and the diamonds it gives.
 */
#include "config/economy/ChargeItemConfig.h"

#include "config/ConfigManager.h"
#include "config/Row.h"

ChargeDataBase ConfigManager::chargeConfig("Configs/ChargeConfig.json");

void ChargeItemConfig::Read(const Row& row) {
    typeId = row["typeId"];
    price = row["price"];
    priceTypeTextId = row["priceTypeTextId"];
    diamondGet = row["diamondGet"];
}
