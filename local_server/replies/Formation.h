#pragma once

#include "FighterValues.h"
#include "Reply.h"

namespace local_server {

// The bonus that a role's formation (heroes who stay out of battles) gives to each of its fighters.
FighterValues FormationBonus(const Request& request);

// Whether a hero is in the formation, and therefore not available for battles.
bool IsInFormation(const Request& request, int heroId);

}  // namespace local_server
