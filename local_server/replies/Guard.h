#pragma once

#include <set>

#include "BattleRewards.h"

namespace local_server {

// Item id of the pass that each guard battle costs. A guard battle can be won once a day; its first victory unlocks the
// next one.

constexpr int GuardPass = 313;

struct WonGuardBattles {
    std::set<int> wonBattleIds;  // ids of guard battles that the role has ever won
};

// Refuses the request if the battle is locked or was already won today, or if the role has no pass.
void CheckGuardBattle(const Request& request, const Row& battle, int times = 1);
// Like CheckGuardBattle, but also refuses a battle that the role has never won.
void CheckGuardSweep(const Request& request, const Row& battle, int times);
void RecordGuardBattleVictory(const Request& request, const Row& battle,
                              int day);  // day: the day on which the battle started
// The share of the battle's rewards for the completed waves, without the `paid` waves that were rewarded before.
BattleRewards WaveRewards(const Row& battle, int completed, int totalWaves, int paid = 0);

}  // namespace local_server
