#pragma once

#include "FighterValues.h"
#include "Reply.h"

namespace local_server {

// The bonus of the role's formation for each of his fighters.
FighterValues FormationBonus(const Request& request);

// Whether a hero is in the formation, and therefore not available for battles.
bool IsInFormation(const Request& request, int heroId);

}  // namespace local_server
