/*
 * Loads the contents of chests and the rising daily prices of their keys; chest and key refer to
 * each other by id.
 */
#include "config/economy/ChestConfig.h"

#include "config/ConfigManager.h"
#include "config/Row.h"
#include "platform/base/Numbers.h"

ChestConfigDataBase ConfigManager::chestConfig("Configs/ChestConfig.json");
ChestKeyConfigDataBase ConfigManager::ChestKeyConfig("Configs/ChestKeyConfig.json");

void ChestConfig::Read(const Row& row) {
    chestId = row["chestId"];
    itemList = row["items"].List<ChestItem>("itemId", "count", "ratio");
    chestKeyId = row["chestKeyId"];
}

void ChestKeyConfig::Read(const Row& row) {
    chestKeyId = row["chestKeyId"];
    const bool read = row["diamondCost"].ForEachRow([this](const Row& key) {
        // The name of each nested row is the purchase number: "3" with a Cost of 20 makes the
        // third key cost 20. Names that aren't numbers are skipped.
        if (const auto number = ParseInt(key.Name())) costDic.Add(*number, {key["Cost"]});
    });
    // Drops entries added before the read failed, so no partial price list remains.
    if (!read) costDic.Clear();
    chestId = row["chestId"];
}
