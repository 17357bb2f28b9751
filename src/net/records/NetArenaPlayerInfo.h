#pragma once
#include <string>

// A player of the arena: an opponent or a row of the rank list.
struct NetArenaPlayerInfo {
    int playerId = 0;
    int power = 0;
    int rank = 0;
    int lordTypeId = 0;
    int lordLv = 0;
    std::string nickName;
    std::string icon;
};
