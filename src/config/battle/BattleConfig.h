#pragma once
#include <optional>
#include <string>
#include <vector>

#include "config/ConfigTable.h"
#include "net/records/NetItemInfo.h"

enum class BattleType {
    CommonBattle = 1,
    EliteBattle = 2,
    WeaponBattle = 3,
    BossBattle = 4,
    OfflineArenaBattle = 5,
    GuardBattle = 6,
};
enum class BattleMode { Normal = 1, TowerDefence = 2, OfflineArena = 3 };
enum class SpecialUI { None = 0, Time = 1, Boss = 2, Wave = 3 };

// One battle that the player can start.
struct BattleConfig {
    static constexpr int DefaultMaxManaCount = 8;
    static constexpr int InfiniteBattleCnt = -1;

    int typeID = 0;
    BattleType battleType{};
    SpecialUI specialUIType = SpecialUI::None;
    int chapterID = 0;
    std::string name;
    std::string icon;
    std::string desc;
    std::string tag;
    int bossID = 0;
    std::vector<int> fighterIDList;  // enemies shown in the window before the battle
    int strengthCost = 0;
    std::vector<int> dropItemList;  // items shown as possible drops
    bool canRepeat = false;
    int dailyRepeatCnt = 0;
    int lvRequire = 0;
    BattleMode battleMode{};
    std::string sceneBg;
    bool CanSaoDang = false;
    std::optional<NetItemInfo> SaoDangCostItem;
    int saoDangLvRequire = 0;

    void Read(const Row& row);
};

class BattleDataBase : public ConfigTable<BattleConfig, &BattleConfig::typeID> {
public:
    using ConfigTable::ConfigTable;
};

// The time limit of a battle type, in seconds.
struct BattleGlobalConfig {
    BattleType type{};
    int battleTime = 0;

    void Read(const Row& row);
};

class BattleGlobalConfigDataBase : public ConfigTable<BattleGlobalConfig, &BattleGlobalConfig::type> {
public:
    using ConfigTable::ConfigTable;

    const BattleGlobalConfig* GetConfigByType(BattleType type) const;
};

// The dialogue lines before one stage of a battle. Stages without a dialogue have no row.
struct BattleStageConfig {
    int stageID = 0;
    std::vector<int> dialogueSequence;

    void Read(const Row& row);
};

class BattleStageDataBase : public ConfigTable<BattleStageConfig, &BattleStageConfig::stageID> {
public:
    using ConfigTable::ConfigTable;

    const std::vector<int>& GetDialogueSeqByID(int id) const;  // empty if the stage has no dialogue

private:
    void AddNewConfig(const Row& row) override;
};
