#pragma once
#include <vector>

#include "city/lottery/LotteryAward.h"
#include "platform/base/Tracked.h"

// The state of the lottery: prices, free draws, cooldowns and the last result. Callers check the price before a draw.
class LotteryController : public Tracked {
public:
    LotteryDrawType lastDrawType = LotteryDrawType::GoldOne;
    DrawResultStatus lastDrawStatus = DrawResultStatus::Success;
    std::vector<LotteryAward> lastDrawAwardList;  // results of the last successful draw

    void UpdateInfo(Handler<> onInfoUpdate, bool showLoading = true);
    void UpdateLotteryInfo(int freeGoldCnt, int freeGoldLeftCd, int freeDiamondLeftCd, int goldOneCost, int goldTenCost,
                           int diamondOneCost, int diamondTenCost);
    void StartDraw(LotteryDrawType type, Handler<> onDrawEnd);  // onDrawEnd is called even if the draw was refused
    void ApplyLotteryDraw(const LotteryDraw& draw);
    // For onDrawEnd: returns whether the draw was successful; if not, tells the player why.
    bool CheckDrawSucceeded() const;

    int FreeGoldCnt() const { return _freeGoldCnt; }
    int FreeGoldLeftCd() const;  // seconds until the next free gold draw
    int FreeDiamondLeftCd() const;
    bool CanFreeGoldDraw() const { return _freeGoldCnt > 0 && FreeGoldLeftCd() == 0; }
    bool CanFreeDiamondDraw() const { return FreeDiamondLeftCd() == 0; }
    int GoldOneCost() const { return _goldOneCost; }
    int GoldTenCost() const { return _goldTenCost; }
    int DiamondOneCost() const { return _diamondOneCost; }
    int DiamondTenCost() const { return _diamondTenCost; }
    int GetNotifyNum() const { return CanFreeGoldDraw() + CanFreeDiamondDraw(); }

private:
    void ApplyDrawResult(const LotteryDraw& draw);
    void ApplyDrawAwards();
    void SetFreeGoldCooldown(int seconds);
    void SetFreeDiamondCooldown(int seconds);
    void OnInfoChange();

    int _freeGoldCnt = 0;  // free gold draws left today
    int _freeGoldLeftCd = 0;
    int _freeGoldRecordTime = 0;
    int _freeDiamondLeftCd = 0;
    int _freeDimondRecordTime = 0;
    int _goldOneCost = 0;
    int _goldTenCost = 0;
    int _diamondOneCost = 0;
    int _diamondTenCost = 0;
};
