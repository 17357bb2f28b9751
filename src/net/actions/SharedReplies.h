#pragma once
#include "city/lottery/LotteryController.h"
#include "login/payment/ChargeMgr.h"
#include "net/GameAction.h"
#include "player/UserInfo.h"

// What any payment changes, if "result" says that there was one.
class PaidAction : public GameAction {
protected:
    void Apply() override {
        if (actionResult->Bool("result")) UserInfo::chargeMgr->OnPaid(*actionResult);
    }
    void Paid() {
        ReadInt("curVipLv");
        ReadInt("curVipExp");
        ReadInt("curPayTotal");
        ReadInt("curDiamond");
        ReadIntMap("douleRewardMap");
        ReadInt("buyStrengthCnt");
        ReadInt("resetSurviveCnt");
        ReadInt("qunxiongCanBuyCnt");
    }
};

// Free draws and prices.
class LotteryInfoAction : public GameAction {
protected:
    void LotteryInfo() {
        ReadShort("freeGoldCnt");
        ReadInt("freeGoldLeftCd");
        ReadInt("freeDiamondLeftCd");
        ReadInt("goldOneCost");
        ReadInt("goldTenCost");
        ReadInt("diamondOneCost");
        ReadInt("diamondTenCost");
    }
    void TakeLotteryInfo() {
        const ActionResult& result = *actionResult;
        UserInfo::lotteryController->UpdateLotteryInfo(result.Short("freeGoldCnt"), result.Int("freeGoldLeftCd"),
                                                       result.Int("freeDiamondLeftCd"), result.Int("goldOneCost"),
                                                       result.Int("goldTenCost"), result.Int("diamondOneCost"),
                                                       result.Int("diamondTenCost"));
    }
};

// The stamina, and what more of it costs.
class StrengthAction : public GameAction {
protected:
    void Strength() {
        ReadShort("curStrength");
        ReadShort("maxStrength");
        ReadInt("leftCdTime");
    }
    void StrengthPrice() {  // how often more can be bought, and for what
        ReadShort("leftBuyCnt");
        ReadShort("needTypeId");
        ReadInt("costItemCnt");
    }
};
