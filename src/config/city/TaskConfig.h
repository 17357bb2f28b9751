#pragma once
#include <string>
#include <vector>

#include "app/ui/AwardViewModel.h"
#include "city/tasks/RewardItemInfo.h"
#include "config/ConfigTable.h"

// The event or value that a task counts.
enum class TaskType {
    UpOneFighterToStage = 1,
    UpFourFighterToStage = 2,
    UpBeastToLv = 3,
    EnableFighterNum = 4,
    CommonBattleToID = 5,
    EliteBattleToID = 6,
    LordLevelToNum = 7,
    TimeLimitTask = 101,
    DailyLimitTaks = 102,
    FinishArenaBattle = 103,
    FinishNormalBattle = 104,
    FinishEliteBattle = 105,
    UpSkill = 106,
    StartLottery = 107,
    FinishBossBattle = 108,
    FinishWeaponBattle = 109,
    FinishSurviveBattle = 110,
    FinishGuardBattle = 111,
    CatchSlave = 112,
    LoginToday = 113,
    UseExpItem = 114,
    UseStrengthItem = 115,
    GoldExchange = 116,
    DiceGame = 117,
    GiveStrength = 118,
    FeedBeast = 119,
    OccupyMine = 120,
    RobMine = 121,
    FightQunxiong = 122,
};

struct TaskConfig {
    int taskId = 0;
    TaskType taskType{};
    int conditionValue = 0;
    std::string name;
    std::string icon;
    std::string desc;
    int gold_reward = 0;
    int diamond_reward = 0;
    int strength_reward = 0;
    int lordExp_reward = 0;
    std::vector<RewardItemInfo> rewardItemList;
    // Cached rewards, filled by the first window that shows the task.
    mutable std::vector<AwardViewModel> awardModleList;

    void Read(const Row& row);
};

// Both the main tasks and the daily tasks are tables of this type.
class MainTaskDataBase : public ConfigTable<TaskConfig, &TaskConfig::taskId> {
public:
    using ConfigTable::ConfigTable;
};
