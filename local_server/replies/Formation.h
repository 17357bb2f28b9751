#pragma once

#include "FighterValues.h"
#include "Reply.h"

namespace local_server {

// What the role's formation adds to each of its fighters.
FighterValues FormationBonus(const Request& request);

// Whether a hero stands there. He doesn't fight then.
bool IsInFormation(const Request& request, int heroId);

}  // namespace local_server
