#pragma once
#include <string>

// A player in the arena: an opponent, or an entry of the rank list.
struct NetArenaPlayerInfo {
    int playerId = 0;
    int power = 0;
    int rank = 0;
    int lordTypeId = 0;
    int lordLv = 0;
    std::string nickName;
    std::string icon;
};
