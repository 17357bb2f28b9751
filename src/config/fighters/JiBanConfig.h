#pragma once
#include <string>
#include <vector>

#include "config/ConfigTable.h"

// A bond: heroes who get bonuses when they are in the lineup together.
struct JiBanConfig {
    int TypeId = 0;
    std::string Name;
    std::vector<int> RequireFighterList;
    int TriggerSkillId = 0;
    std::string Desc;

    void Read(const Row& row);
};

class JiBanConfigDataBase : public ConfigTable<JiBanConfig, &JiBanConfig::TypeId> {
public:
    using ConfigTable::ConfigTable;
};
