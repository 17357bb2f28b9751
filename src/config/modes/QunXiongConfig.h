#pragma once
#include <string>
#include <vector>

#include "config/ConfigTable.h"
#include "net/records/NetItemInfo.h"

// A stage of the league.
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

// What the ranks from low to high earn at the end of a season.
struct QunXiongRankReward {
    int high = 0;  // 0: without end
    int low = 0;
    std::vector<NetItemInfo> RankAwardList;
    std::string title;

    void Read(const Row& row);
};

class QunXiongRankRewardDataBase : public ConfigTable<QunXiongRankReward, &QunXiongRankReward::high> {
public:
    using ConfigTable::ConfigTable;
    const Map& AllConfigs() const { return configMap; }

    // The last band that holds the rank. An open band has the largest int as its end from the first call on.
    const QunXiongRankReward* GetConfigByRank(int curRank);
};

// What a day's score earns.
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
