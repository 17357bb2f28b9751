#pragma once

#include "World.h"

namespace local_server {

// Creates a role with the possessions of a new player.
Role& AddRole(World& world, Account& account, const std::string& nickname, int lordTypeId);

// Whether the role has sent any request.
struct Presence {
    bool hasEntered = false;
};

// A prepared account: level 40, two chapters won, and a full bag.
constexpr const char* VeteranAccount = "veteran";
void AddVeteran(World& world, Account& account);

// A prepared account with more progress: three chapters won, all features unlocked, and heroes for three troops.
constexpr const char* ConquerorAccount = "conqueror";
void AddConqueror(World& world, Account& account);

}  // namespace local_server
