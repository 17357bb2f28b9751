#pragma once

#include "FighterValues.h"
#include "Reply.h"

namespace local_server {

// What the role's formation adds to each of its fighters.
FighterValues FormationBonus(const Request& request);

}  // namespace local_server
