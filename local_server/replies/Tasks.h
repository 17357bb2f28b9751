#pragma once

#include <vector>

#include "Reply.h"

namespace local_server {

// The event or value that a task counts, as in its table row.
enum class TaskKind {
    UpOneHeroToStage = 1,
    UpFourHeroesToStage = 2,
    UpBeastToLevel = 3,
    OwnHeroes = 4,
    WinCommonBattle = 5,
    WinEliteBattle = 6,
    LordLevel = 7,
    Meal = 101,
    Supply = 102,
    ArenaFights = 103,
    CommonBattles = 104,
    EliteBattles = 105,
    UpSkill = 106,
    Lottery = 107,
    BossBattles = 108,
    WeaponBattles = 109,
    SurvivalLevels = 110,
    GuardBattles = 111,
    CatchSlave = 112,
    Login = 113,
    UseExpItem = 114,
    UseStrengthItem = 115,
    ExchangeGold = 116,
    GangDice = 117,
    GiveStrength = 118,
    FeedBeast = 119,
    OccupyMine = 120,
    RobMine = 121,
    LeagueFights = 122,
};

// The current main tasks of a role: the first unfinished one of each type.
std::vector<int> CurrentMainTasks(const Request& request);

// Offers the daily tasks of a type. Defined in the file of the feature that counts them:
//     static const DailyTask lottery(TaskKind::Lottery);
struct DailyTask {
    using Condition = bool (*)(const Request&);
    // Uncompleted tasks are only offered while the condition is true; null: always.
    explicit DailyTask(TaskKind kind, Condition canBeDone = nullptr);
};

// Counts an action for the daily tasks of this type.
void AddTaskProgress(const Request& request, TaskKind kind, int times = 1);
int ActionCountToday(const Request& request, TaskKind kind);  // how often the player did it today
void AddBattleTaskProgress(const Request& request, const Row& battle, int times = 1);

}  // namespace local_server
