#pragma once

#include "Reply.h"

namespace local_server {

struct Lottery {
    int64_t nextFreeGoldDrawTime = 0;  // times of the next free draws
    int64_t nextFreeDiamondDrawTime = 0;
};

struct DailyLotteryData {
    int usedFreeGoldDraws = 0;  // free gold draws used today
};

void WriteLotteryInfo(const Request& request, Body& body);

}  // namespace local_server
