#pragma once
#include "platform/base/Tracked.h"

class ActionResult;

// The lottery as the server last told it: prices, free draws and their cooldowns.
class LotteryController : public Tracked {
public:
    void UpdateInfo(Handler<> onInfoUpdate);
    void UpdateLotteryInfo(const ActionResult& result);

    int FreeGoldCnt() const { return _freeGoldCnt; }
    int FreeGoldLeftCd() const;  // seconds
    int FreeDiamondLeftCd() const;
    int GoldOneCost() const { return _goldOneCost; }
    int GoldTenCost() const { return _goldTenCost; }
    int DiamondOneCost() const { return _diamondOneCost; }
    int DiamondTenCost() const { return _diamondTenCost; }
    int GetNotifyNum() const;  // free draws that can be made now

private:
    void OnInfoChange();

    int _freeGoldCnt = 0;  // today
    int _freeGoldLeftCd = 0;
    int _freeGoldRecordTime = 0;
    int _freeDiamondLeftCd = 0;
    int _freeDimondRecordTime = 0;
    int _goldOneCost = 0;
    int _goldTenCost = 0;
    int _diamondOneCost = 0;
    int _diamondTenCost = 0;
};
