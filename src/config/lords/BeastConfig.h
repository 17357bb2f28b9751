#pragma once
#include <string>
#include <vector>

#include "config/ConfigTable.h"
#include "config/fighters/FighterAttrMap.h"
#include "config/fighters/FighterTraits.h"

// One stage of a beast.
struct BeastConfig {
    static constexpr int NullId = 0;

    int typeId = 0;
    int stage = 0;
    int descId = 0;  // text id of the description
    int type = 0;
    int nextStageTypeId = 0;
    int expToNextStage = 0;
    int needLv = 0;
    int chooseTargetSkill = 0;
    int activeSkill = 0;
    int unlockSkill = 0;
    std::vector<int> passiveSkillList;
    std::vector<int> transformPassiveSkillList;  // passive skills of the lord while he is transformed into the beast
    std::string prefabName;
    FighterAttackType attackType = FighterAttackType::Melee;
    float attackInterval = 0;
    float attackRange = 0;
    FighterAttrMap growAttrValueMap;
    float transformGrow_Hp = 0;
    float transformGrow_power_physical = 0;
    float transformGrow_armor_physical = 0;
    float transformGrow_power_magical = 0;
    float transformGrow_armor_magical = 0;
    OrderedMap<int, int> upStageNeedMap;  // items needed for the next stage: count by item id
    int needItemTypeId = 0;
    int needItemPrice = 0;
    OrderedMap<int, int> lockActiveSkillMap;  // beast stage that unlocks the skill, by skill id
    OrderedMap<int, int> lockPassiveSkillMap;

    bool IsMaxStage() const { return nextStageTypeId <= NullId; }

    void Read(const Row& row);
};

class BeastDataBase : public ConfigTable<BeastConfig, &BeastConfig::typeId> {
public:
    using ConfigTable::ConfigTable;
};
