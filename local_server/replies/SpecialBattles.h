#pragma once

#include "Reply.h"

namespace local_server {

// The daily limits for two kinds of battles: weapon battles, which give forging materials, and boss battles. Each day,
// two battles of each kind are open, on Sundays all of them. The player can win three times a day in each kind; a sweep
// (winning a battle again without a fight) counts, too.

bool IsSpecialBattle(const Row& battle);
// Refuses the request if the battle isn't available today, or if fewer than `times` victories are left.
void CheckSpecialBattle(const Request& request, const Row& battle, int times = 1);
void AddSpecialBattleWins(const Request& request, const Row& battle, int times = 1);

}  // namespace local_server
