#pragma once
#include <string>

#include "config/ConfigTable.h"

enum class FeatureType {
    None = 0,
    Arena = 1,
    BossBattle = 2,
    WeaponBattle = 3,
    SurviveBattle = 4,
    MineWorld = 5,
    GuardBattle = 6,
    Gang = 7,
    Friend = 8,
    AutoBattle = 9,
    QunXiong = 10,
    ZhenXing = 11,
};

// The battle that unlocks a feature. A feature without a row is always unlocked.
struct NewFeatureOpenConfig {
    FeatureType type = FeatureType::None;
    std::string notOpenTips;
    int needBattleId = 0;

    void Read(const Row& row);
};

class NewFeatureOpenDataBase : public ConfigTable<NewFeatureOpenConfig, &NewFeatureOpenConfig::type> {
public:
    using ConfigTable::ConfigTable;
};
