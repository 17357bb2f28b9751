/*
 * Models a crafting recipe as a list of ingredients, each with a kind, an id and a count, in a
 * table keyed by the recipe's typeID.
 */
#pragma once
#include <vector>

#include "config/ConfigTable.h"

enum class CompoundMatType { Equip = 1, Other = 2, LordEquip = 3 };

struct CompoundMatInfo {
    CompoundMatType matType{};
    int matID = 0;
    int matCount = 0;
};

// The ingredients for crafting one item.
struct CompoundFomularConfig {
    int typeID = 0;
    std::vector<CompoundMatInfo> matInfoList;

    void Read(const Row& row);
};

class CompoundFomularDataBase : public ConfigTable<CompoundFomularConfig, &CompoundFomularConfig::typeID> {
public:
    using ConfigTable::ConfigTable;
};
