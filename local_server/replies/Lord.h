#pragma once

#include "World.h"

namespace local_server {

// Adds experience and raises the lord's level, which may unlock beasts. Returns the gained experience: what exceeds the
// maximum level is lost.
int GainLordExp(const World& world, Role& role, int exp);
bool HasMaxLevel(const World& world, const Role& role);  // true if more experience has no effect

// Adds missing beasts: those unlocked by the lord's level, and the others at level 0.
void AddMissingBeasts(const World& world, Role& role);

}  // namespace local_server
