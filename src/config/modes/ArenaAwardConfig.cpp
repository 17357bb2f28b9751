/*
 * Loads the daily arena rewards as a list of rank bands, in the order in which the rows arrive,
 * and finds the band for a rank.
 */
#include "config/modes/ArenaAwardConfig.h"

#include "config/ConfigManager.h"
#include "config/Row.h"

ArenaAwardDataBase ConfigManager::arenaAwardConfig("Configs/offpvpRewardDaily.json");

void ArenaAwardDataBase::AddNewConfig(const Row& row) {
    ArenaAwardConfig config{row["high"], row["low"], {}};
    // An entry {3, 500} passes 500 and the text "3" to the award; entries with fewer than two
    // numbers are skipped.
    for (const std::vector<int>& award : row["rewardItem"].Lists())
        if (award.size() >= 2)
            config.awardList.emplace_back(AwardViewType::Currency, award[1], std::to_string(award[0]));
    configList.push_back(std::move(config));
}

const ArenaAwardConfig* ArenaAwardDataBase::GetConfigByRank(int rank) const {
    // The result points into configList, so it is valid only until the list changes.
    for (const ArenaAwardConfig& config : configList)
        if (config.IsInRange(rank)) return &config;
    return nullptr;
}
