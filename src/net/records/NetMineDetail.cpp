/*
 * Resets owner name, level, rewards and times; canRob keeps its old value.
 */
#include "net/records/NetMineDetail.h"

void NetMineDetail::Clear() {
    ownerNick.clear();
    extraReward.clear();
    ownerLv = 0;
    occupyTime = 0;
    leftTime = 0;
    occupyProtectTime = 0;
    robProtectTime = 0;
}
