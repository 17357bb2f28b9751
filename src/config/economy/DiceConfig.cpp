/*
 * Loads the dice rewards and the prices of throwing again. A throw is reduced to its number of
 * sixes, which is the key of the reward table.
 */
#include "config/economy/DiceConfig.h"

#include "config/ConfigManager.h"
#include "config/Row.h"
#include "platform/base/Format.h"
#include "player/LordInfo.h"
#include "player/UserInfo.h"

DiceAwardDataBase ConfigManager::diceAwardConfig("Configs/DiceAwardConfig.json");
DiceChangeThrowDataBase ConfigManager::diceChangeThrowConfig("Configs/DiceChangeThrowConfig.json");

void DiceAwardConfig::Read(const Row& row) {
    sixCount = row["sixCount"];
    awardList = row["awards"].List<DiceAward>("itemId", "count");
}

void DiceAwardDataBase::AddNewConfig(const Row& row) {
    // A row without awards is left out, so looking up its number of sixes finds no config.
    if (row.HasCell("awards")) ConfigTable::AddNewConfig(row);
}

int DiceAwardDataBase::getSixCountByArr(const std::vector<int>& diceNumArr) {
    // The order of the dice doesn't matter: 6, 2, 6, 1 gives 2.
    return static_cast<int>(std::count(diceNumArr.begin(), diceNumArr.end(), 6));
}

const DiceAwardConfig* DiceAwardDataBase::GetConfigByNumArr(const std::vector<int>& diceNumArr) const {
    return GetConfigBySixCount(getSixCountByArr(diceNumArr));
}

std::string DiceAwardDataBase::GetAwardDescBySixCount(int) const {
    // The amount of copper equals the lord's level, or 1 while no lord is loaded.
    return Format("武将碎片x1,帮派币x1,铜币x{0}", UserInfo::lordInfo ? UserInfo::lordInfo->level : 1);
}

void DiceChangeThrowConfig::Read(const Row& row) {
    // GetMaxTimes returns the number of rows, which is the highest value here only if they run 1,
    // 2, 3 without gaps.
    times = row["times"];
    diamondCost = row["diamondCost"];
}
