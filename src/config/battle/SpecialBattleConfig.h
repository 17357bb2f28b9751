#pragma once
#include <string>
#include <vector>

#include "config/ConfigTable.h"

enum class BattleDiffculty { Easy = 1, Normal = 2, Hard = 3, VeryHard = 4, Hell = 5 };

// A weapon battle (for forging materials) or boss battle, with the id of a battle for each difficulty.
struct SpecialBattleConfig {
    int typeId = 0;
    int strengthCost = 0;
    OrderedMap<BattleDiffculty, int> difficultyIdMap;  // battle id by difficulty; 0 if there is no battle
    std::string desc;
    std::string icon;
    std::string bgTex;
    std::vector<int> awardIdList;  // items that can be won, of all difficulties

    void Read(const Row& row);
};

class SpecialBattleDataBase : public ConfigTable<SpecialBattleConfig, &SpecialBattleConfig::typeId> {
public:
    using ConfigTable::ConfigTable;
};
