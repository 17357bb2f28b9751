#pragma once
#include "city/lottery/LotteryController.h"
#include "login/payment/ChargeMgr.h"
#include "net/GameAction.h"
#include "player/UserInfo.h"

// Base for replies to payments. Subclasses call Paid to read the player's new VIP level, diamonds and limits, which are
// applied if "result" reports success.
class CurrencyAction : public GameAction {
protected:
    void Apply() override {
        if (!actionResult->Bool("result")) return AcceptStaleReply();
        Kind = Command;  // even if the message only asks for an order: the payment has changed the player's state
        UserInfo::chargeMgr->OnPaymentResult(*actionResult);
    }
    void ReadCurrencies() {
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

// Base for replies with the free draws and prices of the lottery.
class LotteryInfoAction : public GameAction {
protected:
    void ReadLotteryInfo() {
        ReadShort("freeGoldCnt");
        ReadInt("freeGoldLeftCd");
        ReadInt("freeDiamondLeftCd");
        ReadInt("goldOneCost");
        ReadInt("goldTenCost");
        ReadInt("diamondOneCost");
        ReadInt("diamondTenCost");
    }
    void ApplyLotteryInfo() {
        const ActionResult& result = *actionResult;
        UserInfo::lotteryController->UpdateLotteryInfo(result.Short("freeGoldCnt"), result.Int("freeGoldLeftCd"),
                                                       result.Int("freeDiamondLeftCd"), result.Int("goldOneCost"),
                                                       result.Int("goldTenCost"), result.Int("diamondOneCost"),
                                                       result.Int("diamondTenCost"));
    }
};

// Base for replies with the current and maximum stamina.
class StrengthAction : public GameAction {
protected:
    void ReadStrength() {
        ReadShort("curStrength");
        ReadShort("maxStrength");
        ReadInt("leftCdTime");
    }
    void ReadStrengthPrice() {  // reads how often stamina can be bought today, and its price
        ReadShort("leftBuyCnt");
        ReadShort("needTypeId");
        ReadInt("costItemCnt");
    }
};
