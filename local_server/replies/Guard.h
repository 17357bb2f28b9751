#pragma once

#include "BattleAward.h"

namespace local_server {

// Guard battles can be won once a day each. The first victory unlocks the next battle.

constexpr int GuardPass = 313;

// Refuses a battle that is locked or was won today, and a role without a pass.
void CheckGuardBattle(const Request& request, const Row& battle, int times = 1);
void WinGuardBattle(const Request& request, const Row& battle, int day);  // day on which the battle started
// The rewards for a number of completed waves; for all waves they are those of the battle's row.
BattleRewards RewardsOfWaves(const Row& battle, int completed, int all, int paid = 0);

}  // namespace local_server
