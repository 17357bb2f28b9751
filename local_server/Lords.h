#pragma once

#include <list>
#include <string>

#include "World.h"

namespace local_server {

// NPC lords, which the server runs. Each is a Role like a player's, so functions for players also work for them:
// `WriteLordAndHeroes`, `WriteActiveBonds` and `GetFormationBonus` take a request whose role is the lord.

// Creates a lord whose heroes, beast and lineup fit his level. The result only depends on id and level.
Role CreateNpcLord(const World& world, int id, int level);

// The sixty NPC lords of this world, of all levels. Changes to them are kept.
std::list<Role>& NpcLords(World& world);

// Finds a player or an NPC lord; null if there is none.
Role* FindLord(World& world, int id);
Role* FindLord(World& world, const std::string& nickname);
// Returns the lord with this id. If there is none, adds an NPC lord to those of `NpcLords`; changes to him are kept as
// well.
Role& GetOrCreateLord(World& world, int id);
Role& GetNpcLordOfLevel(World& world, int level);  // an additional NPC lord of this level
bool IsPlayer(const World& world, int id);

}  // namespace local_server
