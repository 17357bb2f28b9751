#pragma once
#include "config/ConfigTable.h"
#include "config/fighters/FighterAttrMap.h"

// A set of six pieces of equipment with the bonus for wearing them all.
struct SuitConfig {
    int typeId = 0;
    int equip1Id = 0;
    int equip2Id = 0;
    int equip3Id = 0;
    int equip4Id = 0;
    int equip5Id = 0;
    int equip6Id = 0;
    FighterAttrMap suitAttrValueMap;

    void Read(const Row& row);
};

class SuitDataBase : public ConfigTable<SuitConfig, &SuitConfig::typeId> {
public:
    using ConfigTable::ConfigTable;
};
