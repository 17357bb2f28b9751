/*
 * Loads the mine world's cities and the mines from two separate files, each row keyed by its
 * typeID cell.
 */
#include "config/modes/MineConfig.h"

#include "config/ConfigManager.h"
#include "config/Row.h"

MineCityDataBase ConfigManager::mineCityConfig("Configs/cityconfig.json");
MineDataBase ConfigManager::mineConfig("Configs/minefieldConfig.json");

void MineCityConfig::Read(const Row& row) {
    typeId = row["typeID"];
    positionIndex = row["positionIndex"];
    // The neutral cell supplies the city type: 0 is Gang and 1 is Neutral.
    type = row["neutral"];
    name = row["name"];
    icon = row["icon"];
    lvLimitHigh = row["lvHigh"];
    lvLimitLow = row["lvLow"];
}

void MineConfig::Read(const Row& row) {
    typeId = row["typeID"];
    type = row["miningType"];
    outPutTypeId = row["itemType"];
    outPutPerHour = row["GDP"];
}
