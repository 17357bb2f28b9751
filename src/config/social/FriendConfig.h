#pragma once
#include <vector>

#include "config/ConfigTable.h"

struct FriendConfig {
    int id = 0;
    int friendCount = 0;
    int playerCount = 0;
    int playerLv = 0;
    int givePowerTimes = 0;
    int giveSamePlayerPowerTimes = 0;
    int friendGainPowerCount = 0;
    int selfGainPowerCount = 0;
    int slaverCount = 0;

    void Read(const Row& row);
};

class FriendDataBase : public ConfigTable<FriendConfig, &FriendConfig::id> {
public:
    using ConfigTable::ConfigTable;
    const FriendConfig* GetConfigById(int id) const { return GetConfigByID(id); }
};

// Parameters of the slave feature: a friend defeated in battle works for the player for a limited time. The table has a
// single row, with id 1. Some actions have a number of free uses; after that, the price in diamonds starts at
// "CostBase" and rises by "CostAdd" with each purchase, up to the limit.
struct FriendSlaveConfig {
    int id = 0;
    int compressTimes = 0;  // how often each slave can be made to work for gold before it costs diamonds
    int buyCompressTimesCostBase = 0;
    int buyCompressTimesCostAdd = 0;
    int buyCompressTimesCostTopLimit = 0;
    int compressTimesToday = 0;  // how often slaves can be made to work for gold per day, all slaves together
    int clearCompressCDTimeCost = 0;
    int speedUpCost = 0;
    int placateBullyTimes = 0;  // how often each slave can be placated or bullied before it costs diamonds
    int buyPlacateBullyTimesCostBase = 0;
    int buyPlacateBullyTimesCostAdd = 0;
    int buyPlacateBullyTimesCostLimit = 0;
    int clearPlacateBullyCDTimeCost = 0;
    int slaveTime = 0;  // maximum duration of slavery in seconds
    int outputSpeedFloorLimit = 0;
    int outputSpeedTopLimit = 0;
    int outputSpeedPercent = 0;
    int outputSpeedAdd = 0;
    int outputBaseSpeed = 0;
    int compressAwardRatio = 0;
    int compressCDTime = 0;
    float speedUpMultiple = 0;
    int placateBullyCDTime = 0;

    void Read(const Row& row);
};

class FriendSlaveDataBase : public ConfigTable<FriendSlaveConfig, &FriendSlaveConfig::id> {
public:
    using ConfigTable::ConfigTable;
    const FriendSlaveConfig* GetConfigById(int id) const { return GetConfigByID(id); }
};

// The rewards for placating or bullying a slave: one row for each range of lord levels.
struct FriendPlacateBullyAwardConfig {
    int id = 0;
    int beginLv = 0;
    int endLv = 0;

    void Read(const Row& row);
};

class FriendPlacateBullyAwardDataBase
    : public ConfigTable<FriendPlacateBullyAwardConfig, &FriendPlacateBullyAwardConfig::id> {
public:
    using ConfigTable::ConfigTable;
    const FriendPlacateBullyAwardConfig* GetConfigById(int id) const { return GetConfigByID(id); }
};

struct FriendPlacateBullyAwardDetailConfig {
    int id = 0;
    int itemId = 0;
    int count = 0;
    float ratio = 0;
    int awardId = 0;  // id of the range of lord levels that gets this reward

    void Read(const Row& row);
};

class FriendPlacateBullyAwardDetailDataBase
    : public ConfigTable<FriendPlacateBullyAwardDetailConfig, &FriendPlacateBullyAwardDetailConfig::id> {
public:
    using ConfigTable::ConfigTable;
    const FriendPlacateBullyAwardDetailConfig* GetConfigById(int id) const { return GetConfigByID(id); }
    std::vector<const FriendPlacateBullyAwardDetailConfig*> GetConfigsByAwardId(int awardId) const;
};
