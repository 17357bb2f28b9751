#pragma once
#include "config/fighters/FighterAttrMap.h"
#include "config/items/ItemConfig.h"

// A piece of equipment for heroes. It is an item, too.
struct FighterEquipConfig : ItemConfig {
    static constexpr int LastStageRarity = 5;  // only equipment of the heroes' last stage is orange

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
