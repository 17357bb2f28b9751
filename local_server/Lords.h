#pragma once

#include <list>
#include <string>

#include "World.h"

namespace local_server {

// Lords whom nobody plays. Each is a role like a player's, so what serves players serves them: `WriteSquad`,
// `WriteBonds` and `FormationBonus` take a request whose role is the lord.

// One whose heroes, beast and lineup fit his level. The same id and level always bring the same lord.
Role MakeLord(const World& world, int id, int level);

// Sixty of all levels who live in this world. They stay, and so does what happens to them.
std::list<Role>& Neighbours(World& world);

// A player or a neighbour. Null when there is none.
Role* FindLord(World& world, int id);
Role* FindLord(World& world, const std::string& nickname);
bool IsPlayed(const World& world, int id);

}  // namespace local_server
