#pragma once

#include "BattleAward.h"

namespace local_server {

// Guard battles: each can be won once a day, and its first win opens the next one.

constexpr int GuardPass = 313;

// Refuses one that isn't open yet, one that was won today, and a role without a pass.
void CheckGuardBattle(const Request& request, const Row& battle, int times = 1);
void WinGuardBattle(const Request& request, const Row& battle, int day);  // on which it began
// What so many of its waves bring. All of them bring what the battle's row says.
Spoils SpoilsOfWaves(const Row& battle, int completed, int all, int paid = 0);

}  // namespace local_server
