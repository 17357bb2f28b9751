#pragma once
#include "config/fighters/FighterAttrMap.h"
#include "config/items/ItemConfig.h"

// A piece of equipment for the lord. It is an item, too, but the item table's lookup doesn't find it.
struct LordEquipConfig : ItemConfig {
    static constexpr int MaxLv = 90;
    static constexpr int MaxStage = 6;

    int stage = 0;
    int nextEquipTypeId = 0;
    int levelToNextStage = 0;
    FighterAttrMap growAttrValueMap;  // growth of the attributes per level

    void Read(const Row& row);
};

class LordEquipConfigDataBase : public ConfigTable<LordEquipConfig, &LordEquipConfig::typeID> {
public:
    using ConfigTable::ConfigTable;

    const LordEquipConfig* GetConfigByID(int id) const;
};
