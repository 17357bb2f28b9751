#pragma once
#include "config/fighters/FighterAttrMap.h"
#include "config/items/ItemConfig.h"

// A piece of equipment for heroes. It is an item, too.
struct FighterEquipConfig : ItemConfig {
    int rare = 0;
    int requireLv = 0;
    bool canFumo = false;
    FighterAttrMap attrValueMap;

    void Read(const Row& row);
};

class FighterEquipDataBase : public ConfigTable<FighterEquipConfig, &FighterEquipConfig::typeID> {
public:
    using ConfigTable::ConfigTable;
};
