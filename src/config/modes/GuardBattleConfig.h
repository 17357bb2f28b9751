#pragma once
#include <string>
#include <vector>

#include "config/ConfigTable.h"
#include "config/battle/SpecialBattleConfig.h"

// A guard battle (tower defence) as listed in its window.
struct GuardBattleConfig {
    int typeId = 0;
    int battleConfigId = 0;
    BattleDiffculty diffculty{};
    std::string desc;
    std::vector<int> awardIdList;

    void Read(const Row& row);
};

class GuardBattleDataBase : public ConfigTable<GuardBattleConfig, &GuardBattleConfig::typeId> {
public:
    using ConfigTable::ConfigTable;

    const GuardBattleConfig* GetConfigByID(int id) const;
};

// The enemy waves of a guard battle.
struct TDBattleConfig {
    int modeID = 0;
    std::vector<int> waveIDSequence;

    void Read(const Row& row);
};

class TDBattleDataBase : public ConfigTable<TDBattleConfig, &TDBattleConfig::modeID> {
public:
    using ConfigTable::ConfigTable;
};

enum class AppearPosition { Front = 0, Behind = 1 };

// A wave starts when few enough enemies are left, or after a time limit since the last wave.
struct TDBattleWaveConfig {
    int waveID = 0;
    int enemyLeftCondition = 0;
    int timeFromLastWaveCondition = 0;
    AppearPosition enmeyInitPosition = AppearPosition::Front;
    int enemyLordID = 0;
    std::vector<int> enemyIDList;

    bool DisableTimeCondition() const { return timeFromLastWaveCondition <= 0; }

    void Read(const Row& row);
};

class TDWaveDataBase : public ConfigTable<TDBattleWaveConfig, &TDBattleWaveConfig::waveID> {
public:
    using ConfigTable::ConfigTable;
};
