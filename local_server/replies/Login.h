#pragma once

#include <string>

namespace local_server {

class World;

// Checks a login through an app store (the channel). target is the query of the GET request:
// `?login=<channel>&extention=<user>@<name>@<token>`.
std::string CheckChannelLogin(World& world, const std::string& target);

}  // namespace local_server
