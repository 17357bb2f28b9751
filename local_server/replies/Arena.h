#pragma once

#include "Reply.h"

namespace local_server {

// Where the role stands among the ten thousand posts of the arena.
int ArenaRank(const Request& request);
int ArenaWinsToday(const Request& request);

}  // namespace local_server
