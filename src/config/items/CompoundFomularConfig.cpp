/*
 * Loads crafting recipes whose ingredients are spread over numbered columns.
 */
#include "config/items/CompoundFomularConfig.h"

#include "config/ConfigManager.h"
#include "config/Row.h"

CompoundFomularDataBase ConfigManager::compoundFomularData("Configs/compoundFomularConfig.json");

void CompoundFomularConfig::Read(const Row& row) {
    typeID = row["typeID"];
    const int count =
        std::min(row["needTypeCount"].Int(), row.CellCount());  // the count may be too large in a faulty file
    // Ingredients count from 1: the second one comes from mat2Type, mat2ID and mat2Count. A count
    // of 0 leaves the list empty.
    for (int i = 1; i <= count; ++i) {
        const std::string mat = "mat" + std::to_string(i);
        matInfoList.push_back({row[mat + "Type"], row[mat + "ID"], row[mat + "Count"]});
    }
}
