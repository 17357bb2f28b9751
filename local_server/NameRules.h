#pragma once

#include <string>

#include "World.h"

namespace local_server {

// Refuses the request if the name isn't allowed for lords and gangs: it has other characters than Chinese ones, Latin
// letters, digits and common punctuation, could be mistaken for the game's operators, insults or advertises.
void CheckName(const std::string& name);

// True if a player, an NPC lord or a gang already has this name, or one that looks the same: blanks around names and
// the width of punctuation are ignored.
bool IsNameTaken(World& world, const std::string& name);

std::string_view TrimName(std::string_view name);  // removes blanks at both ends, also full-width ones

}  // namespace local_server
