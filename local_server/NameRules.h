#pragma once

#include <string>

#include "World.h"

namespace local_server {

// Refuses a name that no lord or gang may have: one with invisible characters or with characters that look exactly like
// ordinary ones, and one that reads as if the game's operators spoke.
void CheckName(const std::string& name);

// True if a player, an NPC lord or a gang has this name already. Blanks around names don't count.
bool IsNameTaken(World& world, const std::string& name);

std::string_view Trimmed(std::string_view name);  // without the blanks around it, wide ones too

}  // namespace local_server
