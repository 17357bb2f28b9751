#pragma once

#include <vector>

#include "Reply.h"

namespace local_server {

// What a task counts, as its row says.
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

// The main tasks that the role holds: the first unfinished one of each kind.
std::vector<int> CurrentMainTasks(const Request& request);

// Offers the daily tasks of a kind. The feature that counts them does so:
//     static const DailyTask lottery(TaskKind::Lottery);
struct DailyTask {
    explicit DailyTask(TaskKind kind);
};

// Something that a daily task may count has been done.
void CountTask(const Request& request, TaskKind kind, int times = 1);
int TimesToday(const Request& request, TaskKind kind);
void CountWonBattle(const Request& request, const Row& battle, int times = 1);

}  // namespace local_server
