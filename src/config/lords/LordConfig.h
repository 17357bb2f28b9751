#pragma once
#include <memory>
#include <utility>
#include <vector>

#include "config/fighters/FighterConfig.h"
#include "config/fighters/FighterGrowth.h"

struct LordBattleAttribute;

struct LordStageSkillConfig {
    std::vector<int> activeSkillId_List;
    std::vector<int> passiveSkillId_List;
};

// One type of lord. It doesn't use the inherited fields for soul stones, country, skills, bonds and suits.
struct LordConfig : FighterConfig {
    static constexpr int LordMaxStage = 6;

    OrderedMap<int, LordStageSkillConfig> stageSkillMap;  // skills by stage; contains all six stages
    float transformDuration = 0;                          // duration of the transformation in seconds
    float transformCd = 0;
    std::vector<std::pair<int, int>> beastList;  // pairs of a lord level and the beast that it unlocks

    // Returns whether a level-up from oldLv to newLv unlocks a beast, and stores its id; the last one if there are
    // several.
    bool AnyNewBeast(int oldLv, int newLv, int& newBeastId) const;

    void Read(const Row& row);
};

class LordConfigDataBase : public ConfigTable<LordConfig, &LordConfig::typeId> {
public:
    using ConfigTable::ConfigTable;

    std::shared_ptr<LordBattleAttribute> GetLocalLordAttr(int typeId, int lv, int beastId, int initMana,
                                                          int manaIncreas) const;
};

class LordExpDataBase : public LevelExpDataBase {
public:
    using LevelExpDataBase::LevelExpDataBase;
};
