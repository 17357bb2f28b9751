#pragma once

#include "Reply.h"

namespace local_server {

// The role's rank in the arena, from 1 to 10000; 0 if he hasn't unlocked it.
int ArenaRank(const Request& request);
int ArenaWinsToday(const Request& request);

}  // namespace local_server
