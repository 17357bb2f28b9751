#pragma once
#include <array>
#include <string>
#include <string_view>

#include "config/ConfigTable.h"

// How a number in a skill's description depends on the level: type 1 is A + B * level, type 2 is A + level / B.
struct SkillFormularInfo {
    int type = 0;
    std::string valueA_Key;
    std::string valueB_Key;
};

struct SkillConfig {
    static constexpr int PassiveSkillID_Flag = 10000;  // passive skills have ids from here up
    static constexpr int NullSkillID = 0;

    int id = 0;
    std::string name;
    std::string desc;
    std::string computeDesc;  // format string, followed by its arguments: formula numbers or the letters A to I
    std::string upLvDesc;
    std::string iconName;
    std::string mainEffectName;
    std::string castEffectName;
    std::string hitEffectName_1;
    std::string hitEffectName_2;
    std::string hitEffectName_3;
    int manaCost = 0;
    float cdTime = 0;
    // Parameters of the skill; each skill script defines their meaning.
    float A = 0, B = 0, C = 0, D = 0, E = 0, F = 0, G = 0, H = 0, I = 0;
    OrderedMap<int, SkillFormularInfo> formularMap;  // formulas 1 to 3; missing ones have no entry

    const float* FindValue(std::string_view letter) const;  // null unless the letter is "A" to "I"

    void Read(const Row& row);
};

class SkillDataBase : public ConfigTable<SkillConfig, &SkillConfig::id> {
public:
    using ConfigTable::ConfigTable;

    const SkillConfig* GetDataByID(int id) const { return GetConfigByID(id); }
};
