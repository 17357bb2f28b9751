#pragma once

#include <string>

namespace local_server {

class World;

// Handles the login check of a channel; target is the query of the GET request:
// `?login=<channel>&extention=<user>@<name>@<token>`.
std::string CheckChannelLogin(World& world, const std::string& target);

}  // namespace local_server
