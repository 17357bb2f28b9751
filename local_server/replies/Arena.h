#pragma once

#include "Reply.h"

namespace local_server {

// When the arena's daily awards are mailed, in seconds after midnight. Players read this time in AwardRoleDesc
// (src/app/texts/TextManger.h) and in the texts 64 and 415 (assets/make/texts/game.json).
constexpr int64_t AwardTimeOfDay = 21 * 3600;

// The role's rank in the arena, from 1 to 10000; 0 if he hasn't unlocked it.
int ArenaRank(const Request& request);
int ArenaWinsToday(const Request& request);

}  // namespace local_server
