#pragma once
#include <vector>

#include "config/ConfigTable.h"

struct ChestItem {
    int itemId = 0;
    int count = 0;
    int ratio = 0;
};

struct ChestConfig {
    int chestId = 0;
    std::vector<ChestItem> itemList;
    int chestKeyId = 0;

    void Read(const Row& row);
};

class ChestConfigDataBase : public ConfigTable<ChestConfig, &ChestConfig::chestId> {
public:
    using ConfigTable::ConfigTable;
};

struct ChestKeyCost {
    int cost = 0;  // price of a key in diamonds
};

struct ChestKeyConfig {
    int chestKeyId = 0;
    OrderedMap<int, ChestKeyCost> costDic;  // price of the first, second, … key bought on a day
    int chestId = 0;

    void Read(const Row& row);
};

class ChestKeyConfigDataBase : public ConfigTable<ChestKeyConfig, &ChestKeyConfig::chestKeyId> {
public:
    using ConfigTable::ConfigTable;
};
