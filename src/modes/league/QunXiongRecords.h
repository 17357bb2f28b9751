#pragma once
#include <string>

// An opponent in the league.
struct QunXiongTargetInfo {
    int TargetUserId = 0;
    std::string TargetNickName;
    int TargetQunXiongStage = 0;
    int CanGetScore = 0;  // score for a victory
    std::string IconName;
};

struct QunXiongRankInfo {
    int UserId = 0;
    std::string NickName;
    int QunXiongStage = 0;
    int CurScore = 0;
    int CurRank = 0;
    std::string IconName;
};

// The result of one of today's league fights.
struct QunXiongBattleRecord {
    int TargetUserId = 0;
    std::string TargetNickName;
    int TargetQunXiongStage = 0;
    bool Win = false;
    int GetScore = 0;
};
