#pragma once

#include <string>

#include "World.h"

namespace local_server {

// Refuses the request if the name isn't allowed for lords and gangs: it has invisible characters or ones that look
// exactly like ordinary ones, or it could be mistaken for the game's operators.
void CheckName(const std::string& name);

// True if a player, an NPC lord or a gang already has this name. Blanks around names are ignored.
bool IsNameTaken(World& world, const std::string& name);

std::string_view TrimName(std::string_view name);  // removes blanks at both ends, also full-width ones

}  // namespace local_server
