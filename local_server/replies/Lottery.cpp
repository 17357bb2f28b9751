#include "replies/Lottery.h"

#include <algorithm>

namespace local_server {

namespace {

constexpr int FreeGoldDraws = 5;
constexpr int GoldOne = 10000, GoldTen = 90000, DiamondOne = 280, DiamondTen = 2580;

}  // namespace

void WriteLottery(const Request& request, Body& body) {
    const Lottery& lottery = request.role->Of<Lottery>();
    auto secondsUntil = [&](int64_t time) { return std::max<int64_t>(0, time - request.world.Now()); };
    body.Short(std::max(0, FreeGoldDraws - request.Daily<LotteryDay>().freeGold));
    body.Int(secondsUntil(lottery.nextFreeGold)).Int(secondsUntil(lottery.nextFreeDiamond));
    body.Int(GoldOne).Int(GoldTen).Int(DiamondOne).Int(DiamondTen);
}

static const Reply lotteryInfo(1182, [](Request& request, Body& body) { WriteLottery(request, body); });

}  // namespace local_server
