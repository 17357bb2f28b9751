#pragma once

#include "Reply.h"

namespace local_server {

// Weapon battles (for forging materials) and boss battles. Two battles of each type are available per day, all of them
// on Sundays, and each type can be won three times a day, including sweeps.

bool IsSpecial(const Row& battle);
// Refuses the request if the battle isn't available today, or if fewer than `times` victories are left.
void CheckSpecialBattle(const Request& request, const Row& battle, int times = 1);
void CountSpecialBattle(const Request& request, const Row& battle, int times = 1);

}  // namespace local_server
