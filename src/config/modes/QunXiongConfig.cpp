/*
 * Loads the league's stages, its rewards by rank and its daily rewards by score. Only the rank
 * table adds a search, which also rewrites open-ended bands in place.
 */
#include "config/modes/QunXiongConfig.h"

#include <limits>

#include "config/ConfigManager.h"
#include "config/Row.h"

QunXiongStageConfigDataBase ConfigManager::QunXiongStageConfig("Configs/QunXiongStageConfig.json");
QunXiongRankRewardDataBase ConfigManager::QunXiongRankReward("Configs/QunXiongRankReward.json");
QunXiongScoreDailyRewardDataBase ConfigManager::QunXiongScoreDailyReward("Configs/QunXiongScoreDailyReward.json");

void QunXiongStageConfig::Read(const Row& row) {
    Stage = row["Stage"];
    Name = row["Name"];
    StarToNextStage = row["StarToNextStage"];
    EveryDayAwardList = row["EveryDayAward"];
    EveryMonthAwardList = row["EveryMonthAward"];
}

void QunXiongRankReward::Read(const Row& row) {
    high = row["high"];
    low = row["low"];
    RankAwardList = row["rewardItem"];
    title = row["title"];
}

const QunXiongRankReward* QunXiongRankRewardDataBase::GetConfigByRank(int curRank) {
    const QunXiongRankReward* result = nullptr;
    for (auto& [id, band] : configMap) {
        // Without this, a band with low 101 and high 0 would reject rank 500, since 500 <= 0 is
        // false. The change stays in the table, so AllConfigs shows it afterwards, too.
        if (band.high == 0) band.high = std::numeric_limits<int>::max();
        // The loop goes on after a match, so a later band replaces an earlier one. The result
        // stays null if no band fits.
        if (band.low <= curRank && curRank <= band.high) result = &band;
    }
    return result;
}

void QunXiongScoreDailyReward::Read(const Row& row) {
    RequireScore = row["RequireScore"];
    DailyAwardList = row["Awards"];
}
