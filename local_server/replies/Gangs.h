#pragma once

#include <vector>

#include "World.h"

namespace local_server {

// How a lord's dice lie in the game of his gang; none: no game is open.
struct GangDice {
    std::vector<int> numbers;
};

void LeaveGang(World& world, int lordId);  // wherever he is in

}  // namespace local_server
