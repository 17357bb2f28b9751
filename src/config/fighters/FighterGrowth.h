#pragma once
#include "config/ConfigTable.h"

// The experience needed from one level to the next.
struct LevelExpConfig {
    int level = 0;
    int exp_toNextLv = 0;

    void Read(const Row& row);
};

class LevelExpDataBase : public ConfigTable<LevelExpConfig, &LevelExpConfig::level> {
public:
    using ConfigTable::ConfigTable;

    int GetExpToNextLevel(int curLevel) const;  // INT_MAX at the last level
    bool IsLastLevel(int level) const { return !GetConfigByID(level); }
};

class FighterExpConfigDataBase : public LevelExpDataBase {
public:
    using LevelExpDataBase::LevelExpDataBase;

    int GetAllExpByFighterLevel(int fighterLevel) const;  // total experience needed to reach this level
    int GetFighterLevelByAllExp(int allExp) const;
};

struct FighterStarConfig {
    static constexpr int MaxStar = 5;

    int star = 0;
    float growRate = 0;
    int fighter2SoulStone = 0;
    int soulStone2Fighter = 0;
    int fighter2NextStar = 0;  // soul stones needed for the next star

    void Read(const Row& row);
};

class FighterStarDataBase : public ConfigTable<FighterStarConfig, &FighterStarConfig::star> {
public:
    using ConfigTable::ConfigTable;
};
