#pragma once

#include "World.h"

namespace local_server {

// Creates a role with the possessions of a new player.
Role& AddRole(World& world, Account& account, const std::string& nickname, int lordTypeId);

// Whether the role has sent any request.
struct RolePresence {
    bool hasSentRequest = false;
};

// An account for testing: level 40, two chapters won, and a full bag.
constexpr const char* VeteranAccount = "veteran";
void AddVeteranRole(World& world, Account& account);

// An account for testing late features: three chapters won, all features unlocked, and heroes for three troops.
constexpr const char* ConquerorAccount = "conqueror";
void AddConquerorRole(World& world, Account& account);

}  // namespace local_server
