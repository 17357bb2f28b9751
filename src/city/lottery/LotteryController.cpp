#include "city/lottery/LotteryController.h"

#include "app/EngineUtils.h"
#include "app/EventManager.h"
#include "net/Net.h"

void LotteryController::UpdateInfo(Handler<> onInfoUpdate) {
    auto onReply = [this, onInfoUpdate](ActionResult* result) {
        UpdateLotteryInfo(*result);
        onInfoUpdate();
    };
    Net::Send(ActionType::LotteryInfo, {this, onReply});
}

void LotteryController::UpdateLotteryInfo(const ActionResult& result) {
    _freeGoldCnt = result.Short("freeGoldCnt");
    _freeGoldLeftCd = result.Int("freeGoldLeftCd");
    _freeDiamondLeftCd = result.Int("freeDiamondLeftCd");
    _freeGoldRecordTime = _freeDimondRecordTime = EngineUtils::GetTimeNow();
    _goldOneCost = result.Int("goldOneCost");
    _goldTenCost = result.Int("goldTenCost");
    _diamondOneCost = result.Int("diamondOneCost");
    _diamondTenCost = result.Int("diamondTenCost");
    OnInfoChange();
}

int LotteryController::FreeGoldLeftCd() const {
    return EngineUtils::GetLeftTime(_freeGoldLeftCd, _freeGoldRecordTime);
}

int LotteryController::FreeDiamondLeftCd() const {
    return EngineUtils::GetLeftTime(_freeDiamondLeftCd, _freeDimondRecordTime);
}

int LotteryController::GetNotifyNum() const {
    const bool gold = _freeGoldCnt > 0 && FreeGoldLeftCd() == 0;
    const bool diamond = FreeDiamondLeftCd() == 0;
    return gold + diamond;
}

void LotteryController::OnInfoChange() {
    EventManager::DispatchSimpleEvent(CustomEventType::LotteryInfoChange);
}
