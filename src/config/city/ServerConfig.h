#pragma once
#include <string>

#include "config/ConfigTable.h"

struct ServerConfig {
    int sid = 0;
    int serverNum = 0;  // number of the server as shown to players
    std::string serverName;
    std::string ip;
    int port = 0;
    int chatRoomId = 0;

    void Read(const Row& row);
};

class ServerDataBase : public ConfigTable<ServerConfig, &ServerConfig::sid> {
public:
    using ConfigTable::ConfigTable;
    const Map& RemoveConfig();  // deletes the server whose id equals the number of servers
};
