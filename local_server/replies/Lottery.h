#pragma once

#include "Reply.h"

namespace local_server {

struct Lottery {
    int64_t nextFreeGold = 0;  // times of the next free draws
    int64_t nextFreeDiamond = 0;
};

struct LotteryDay {
    int freeGold = 0;  // free gold draws used today
};

void WriteLottery(const Request& request, Body& body);

}  // namespace local_server
