/*
 * Loads the rewards of exchange codes under a text key, unlike the numeric ids of most tables
 * here.
 */
#include "config/economy/ExchangeTypeConfig.h"

#include "config/ConfigManager.h"
#include "config/Row.h"

ExchangeTypeDataBase ConfigManager::exchangeTypeConfig("Configs/ExchangeTypeConfig.json");

void ExchangeTypeConfig::Read(const Row& row) {
    typeId = row["typeId"];
    items = row["items"].List<ExchangeTypeItem>("itemId", "count");
}
