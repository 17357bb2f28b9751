#pragma once
#include "config/ConfigTable.h"

// What can be bought with money.
struct ChargeItemConfig {
    int typeId = 0;
    int price = 0;
    int priceTypeTextId = 0;  // the word after the price
    int diamondGet = 0;

    void Read(const Row& row);
};

class ChargeDataBase : public ConfigTable<ChargeItemConfig, &ChargeItemConfig::typeId> {
public:
    using ConfigTable::ConfigTable;
    const Map& allConfig() const { return configMap; }
};
