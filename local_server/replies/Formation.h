#pragma once

#include <vector>

#include "FighterValues.h"
#include "Reply.h"

namespace local_server {

// The bonus that a role's formation (heroes who stay out of battles) gives to each of its fighters. It has two parts:
// health and its recovery between stages are added to the fighters' own values, and the rest is sent as a record, which
// the client adds. From the record, the client would raise the maximum health twice and the current health once, and
// would ignore the recovery.
struct FormationBonus {
    FighterValues health, record;
};
FormationBonus GetFormationBonus(const Request& request);

std::vector<int> FormationHeroTypes(const Request& request);
// Whether a hero is in the formation, and therefore not available for battles.
bool IsInFormation(const Request& request, int heroId);

}  // namespace local_server
