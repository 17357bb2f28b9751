#pragma once

#include "World.h"

namespace local_server {

// Raises the lord's level as far as the experience goes, with the beasts that join him on the way.
void GainLordExp(const World& world, Role& role, int exp);
bool HasTopLevel(const World& world, const Role& role);  // experience raises the lord no further

// The beasts of the lord: those that his level has brought, and the others, at level 0.
void MeetBeasts(const World& world, Role& role);

}  // namespace local_server
