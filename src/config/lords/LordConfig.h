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

// One kind of lord. Of the hero's fields it has no soul stone, country, skills, bonds or suits.
struct LordConfig : FighterConfig {
    static constexpr int LordMaxStage = 6;

    OrderedMap<int, LordStageSkillConfig> stageSkillMap;  // always all six stages
    float transformDuration = 0;                          // seconds
    float transformCd = 0;
    std::vector<std::pair<int, int>> beastList;  // a lord's level and the beast that it brings

    // Whether the levels after the old one bring a beast, and which; of several, that of the highest level.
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
