/*
 * Defines four static tables of the friend features and copies each JSON row into its struct,
 * column by column. The rewards for placating or bullying take two of these tables: a
 * FriendPlacateBullyAwardConfig row gives a range of levels, and the detail rows whose awardId
 * equals its id hold the rewards for that range. GetConfigsByAwardId makes this join, so a changed
 * range id has to be changed in the detail rows too.
 */
#include "config/social/FriendConfig.h"

#include "config/ConfigManager.h"
#include "config/Row.h"

// C++ leaves the order of static initialisation between source files open, so static initialisers
// elsewhere can't rely on these tables.
FriendDataBase ConfigManager::friendConfig("Configs/FriendConfig.json");
FriendSlaveDataBase ConfigManager::friendSlaveConfig("Configs/FriendSlaveConfig.json");
FriendPlacateBullyAwardDataBase ConfigManager::friendPlacateBullyAwardConfig(
    "Configs/FriendPlacateBullyAwardConfig.json");
FriendPlacateBullyAwardDetailDataBase ConfigManager::friendPlacateBullyAwardDetailConfig(
    "Configs/FriendPlacateBullyAwardDetailConfig.json");

void FriendConfig::Read(const Row& row) {
    id = row["id"];
    friendCount = row["friendCount"];
    playerCount = row["playerCount"];
    playerLv = row["playerLv"];
    givePowerTimes = row["givePowerTimes"];
    giveSamePlayerPowerTimes = row["giveSamePlayerPowerTimes"];
    friendGainPowerCount = row["friendGainPowerCount"];
    selfGainPowerCount = row["selfGainPowerCount"];
    slaverCount = row["slaverCount"];
}

void FriendSlaveConfig::Read(const Row& row) {
    id = row["id"];
    compressTimes = row["compressTimes"];
    buyCompressTimesCostBase = row["buyCompressTimesCostBase"];
    buyCompressTimesCostAdd = row["buyCompressTimesCostAdd"];
    buyCompressTimesCostTopLimit = row["buyCompressTimesCostTopLimit"];
    compressTimesToday = row["compressTimesToday"];
    clearCompressCDTimeCost = row["clearCompressCDTimeCost"];
    speedUpCost = row["speedUpCost"];
    placateBullyTimes = row["placateBullyTimes"];
    buyPlacateBullyTimesCostBase = row["buyPlacateBullyTimesCostBase"];
    buyPlacateBullyTimesCostAdd = row["buyPlacateBullyTimesCostAdd"];
    // Ends in "Limit", unlike "buyCompressTimesCostTopLimit" above: the strings are column names
    // and have to match the JSON.
    buyPlacateBullyTimesCostLimit = row["buyPlacateBullyTimesCostLimit"];
    clearPlacateBullyCDTimeCost = row["clearPlacateBullyCDTimeCost"];
    slaveTime = row["slaveTime"];
    outputSpeedFloorLimit = row["outputSpeedFloorLimit"];
    outputSpeedTopLimit = row["outputSpeedTopLimit"];
    outputSpeedPercent = row["outputSpeedPercent"];
    outputSpeedAdd = row["outputSpeedAdd"];
    outputBaseSpeed = row["outputBaseSpeed"];
    compressAwardRatio = row["compressAwardRatio"];
    compressCDTime = row["compressCDTime"];
    speedUpMultiple = row["speedUpMultiple"];
    placateBullyCDTime = row["placateBullyCDTime"];
}

void FriendPlacateBullyAwardConfig::Read(const Row& row) {
    id = row["id"];
    beginLv = row["beginLv"];
    endLv = row["endLv"];
}

void FriendPlacateBullyAwardDetailConfig::Read(const Row& row) {
    id = row["id"];
    itemId = row["itemId"];
    count = row["count"];
    ratio = row["ratio"];
    awardId = row["awardId"];
}

// Goes through the whole table, because it is keyed by id and several rows can share an awardId.
// If three rows have the awardIds 1, 1 and 2, a call with 1 gives two of them; an unknown awardId
// gives an empty vector. The pointers lead into configMap, so they must not outlive its rows.
std::vector<const FriendPlacateBullyAwardDetailConfig*> FriendPlacateBullyAwardDetailDataBase::GetConfigsByAwardId(
    int awardId) const {
    std::vector<const FriendPlacateBullyAwardDetailConfig*> configs;
    for (const auto& [id, config] : configMap)
        if (config.awardId == awardId) configs.push_back(&config);
    return configs;
}
