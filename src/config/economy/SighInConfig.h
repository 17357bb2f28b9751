#pragma once
#include "config/ConfigTable.h"

// The reward for one day of the monthly sign-in.
struct SighInItemConfig {
    int index = 0;  // number of the day, 1 to 31
    int awardItemId = 0;
    int awardNum = 0;
    int specialVipLv = 0;  // minimum VIP level for a reward multiplied by specialAwardTimes; 0: no such bonus
    int specialAwardTimes = 0;

    void Read(const Row& row);
};

class SighInItemDataBase : public ConfigTable<SighInItemConfig, &SighInItemConfig::index> {
public:
    using ConfigTable::ConfigTable;
};

// An extra reward for a number of sign-ins in one month.
struct SighInGiftBagConfig {
    int index = 0;
    int needSignCnt = 0;
    OrderedMap<int, int> awardMap;  // rewards: count by item id

    void Read(const Row& row);
};

class SighInGiftBagDataBase : public ConfigTable<SighInGiftBagConfig, &SighInGiftBagConfig::index> {
public:
    using ConfigTable::ConfigTable;
};
