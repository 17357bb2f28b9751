#pragma once
#include <string>

// The account of the last login or registration on this phone. It is a guest account if its name and password were
// generated, so that the player doesn't know them.
namespace RememberedAccount {

bool Exists();
std::string Name();      // empty if there is none
std::string Password();  // also empty if the stored password can't be read

// Generates a guest account, and shows and copies its name and password. It is remembered once its login succeeds.
void CreateGuest(std::string& name, std::string& password);
// Remember an account after its registration or login. If it replaces a guest account, the player is shown how to log
// in to that one again. An account without a role is only remembered once its first role is created: a typed name
// may be a typing error.
void OnRegister(const std::string& name, const std::string& password);
void OnLogIn(const std::string& name, const std::string& password, bool hasRole);
void OnRoleCreated();

}  // namespace RememberedAccount
