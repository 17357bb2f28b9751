#pragma once
#include "config/ConfigTable.h"

// An offer that the player buys with real money.
struct ChargeItemConfig {
    int typeId = 0;
    int price = 0;
    int priceTypeTextId = 0;  // text id of the currency that is shown after the price
    int diamondGet = 0;

    void Read(const Row& row);
};

class ChargeDataBase : public ConfigTable<ChargeItemConfig, &ChargeItemConfig::typeId> {
public:
    using ConfigTable::ConfigTable;
    const Map& allConfig() const { return configMap; }
};
