#pragma once

#include "Reply.h"

namespace local_server {

// The weapon and boss battles of a day. Two of each kind are open, all of them on Sundays, and a kind can be won three
// times, by fights and sweeps together.

bool IsSpecial(const Row& battle);
// Refuses a battle that isn't open today, and more wins than are left.
void CheckSpecialBattle(const Request& request, const Row& battle, int times = 1);
void CountSpecialBattle(const Request& request, const Row& battle, int times = 1);

}  // namespace local_server
