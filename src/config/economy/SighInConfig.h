#pragma once
#include "config/ConfigTable.h"

// One day of the month's sign-in.
struct SighInItemConfig {
    int index = 0;  // 1 to 31
    int awardItemId = 0;
    int awardNum = 0;
    int specialVipLv = 0;  // 0: the day has no VIP mark
    int specialAwardTimes = 0;

    void Read(const Row& row);
};

class SighInItemDataBase : public ConfigTable<SighInItemConfig, &SighInItemConfig::index> {
public:
    using ConfigTable::ConfigTable;
};

// What so many days of sign-in in a month bring besides.
struct SighInGiftBagConfig {
    int index = 0;
    int needSignCnt = 0;
    OrderedMap<int, int> awardMap;  // items and their count

    void Read(const Row& row);
};

class SighInGiftBagDataBase : public ConfigTable<SighInGiftBagConfig, &SighInGiftBagConfig::index> {
public:
    using ConfigTable::ConfigTable;
};
