#pragma once
#include <string>
#include <vector>

#include "config/ConfigTable.h"
#include "net/records/NetItemInfo.h"

// One stage of the league: an office that the player can rise to, with its rewards.
struct QunXiongStageConfig {
    int Stage = 0;
    std::string Name;
    int StarToNextStage = 0;
    std::vector<NetItemInfo> EveryDayAwardList;
    std::vector<NetItemInfo> EveryMonthAwardList;

    void Read(const Row& row);
};

class QunXiongStageConfigDataBase : public ConfigTable<QunXiongStageConfig, &QunXiongStageConfig::Stage> {
public:
    using ConfigTable::ConfigTable;
    const Map& AllConfigs() const { return configMap; }
};

// The season reward of a band of league ranks.
struct QunXiongRankReward {
    int high = 0;  // last rank of the band; 0 if the band is open-ended
    int low = 0;
    std::vector<NetItemInfo> RankAwardList;
    std::string title;

    void Read(const Row& row);
};

class QunXiongRankRewardDataBase : public ConfigTable<QunXiongRankReward, &QunXiongRankReward::high> {
public:
    using ConfigTable::ConfigTable;
    const Map& AllConfigs() const { return configMap; }

    // Returns the last band that contains the rank. The first call sets the end of an open-ended band to INT_MAX.
    const QunXiongRankReward* GetConfigByRank(int curRank);
};

// The daily reward for a league score.
struct QunXiongScoreDailyReward {
    int RequireScore = 0;
    std::vector<NetItemInfo> DailyAwardList;

    void Read(const Row& row);
};

class QunXiongScoreDailyRewardDataBase
    : public ConfigTable<QunXiongScoreDailyReward, &QunXiongScoreDailyReward::RequireScore> {
public:
    using ConfigTable::ConfigTable;
    const Map& AllConfig() const { return configMap; }
};
