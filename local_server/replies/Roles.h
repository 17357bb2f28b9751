#pragma once

#include "World.h"

namespace local_server {

// Creates a role with all that a new player has.
Role& AddRole(World& world, Account& account, const std::string& nickname, int lordTypeId);

// Whether the client has ever asked for anything in the role's name.
struct Presence {
    bool hasEntered = false;
};

// The account that begins with a player of level 40 who has won two chapters and has a full bag.
constexpr const char* VeteranAccount = "veteran";
void AddVeteran(World& world, Account& account);

// The one whose player has come further: three chapters won, so that every feature is open, and heroes for three
// troops.
constexpr const char* ConquerorAccount = "conqueror";
void AddConqueror(World& world, Account& account);

}  // namespace local_server
