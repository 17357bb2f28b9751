/*
 * Loads the server list by sid and can shorten it at run time.
 */
#include "config/city/ServerConfig.h"

#include "config/ConfigManager.h"
#include "config/Row.h"

ServerDataBase ConfigManager::serverConfig("Configs/ServerConfig.json");

const ServerDataBase::Map& ServerDataBase::RemoveConfig() {
    // With 12 entries, id 12 is removed. The table itself changes, so the next call aims at 11.
    configMap.Remove(static_cast<int>(configMap.size()));
    return configMap;
}

void ServerConfig::Read(const Row& row) {
    sid = row["sid"];
    serverNum = row["serverNum"];
    serverName = row["serverName"];
    ip = row["ip"];
    port = row["port"];
    chatRoomId = row["chatRoomId"];
}
