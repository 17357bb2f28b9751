#pragma once

#include "World.h"

namespace local_server {

// Creates a role with all that a new player has.
Role& AddRole(World& world, Account& account, const std::string& nickname, int lordTypeId);

}  // namespace local_server
