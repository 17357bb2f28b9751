#pragma once

#include <string>

namespace local_server {

class World;

// Answers the login check of a channel: the query of its GET, `?login=<channel>&extention=<user>@<name>@<token>`.
std::string CheckChannelLogin(World& world, const std::string& target);

}  // namespace local_server
