#pragma once

#include "Reply.h"

namespace local_server {

// The role's rank in the arena, from 1 to 10000.
int ArenaRank(const Request& request);
int ArenaWinsToday(const Request& request);

}  // namespace local_server
