#pragma once
#include "net/GameAction.h"

// What any payment changes.
class PaidAction : public GameAction {
protected:
    void Paid() {
        Int("curVipLv");
        Int("curVipExp");
        Int("curPayTotal");
        Int("curDiamond");
        IntMap("douleRewardMap");
        Int("buyStrengthCnt");
        Int("resetSurviveCnt");
        Int("qunxiongCanBuyCnt");
    }
};

// Free draws and prices.
class LotteryInfoAction : public GameAction {
protected:
    void LotteryInfo() {
        Short("freeGoldCnt");
        Int("freeGoldLeftCd");
        Int("freeDiamondLeftCd");
        Int("goldOneCost");
        Int("goldTenCost");
        Int("diamondOneCost");
        Int("diamondTenCost");
    }
};
