/*
 * Keeps the player's lottery state: free draws, cooldowns, prices and the last result. UpdateInfo
 * and StartDraw send requests, while UpdateLotteryInfo and ApplyLotteryDraw take in new figures.
 * Both of these finish with the event LotteryInfoChange, which the red dot listens to, so it is
 * raised only after all fields are up to date.
 */
#include "city/lottery/LotteryController.h"

#include "app/EngineUtils.h"
#include "app/EventManager.h"
#include "app/NotifyManager.h"
#include "app/texts/TextManger.h"
#include "app/ui/TipPool.h"
#include "config/items/ItemConfig.h"
#include "net/Net.h"
#include "player/UserInfo.h"

static const RedDot freeDraws(NotifyType::FreeLottery, {CustomEventType::LotteryInfoChange},
                              [] { return UserInfo::lotteryController->GetNotifyNum(); });

void LotteryController::UpdateInfo(Handler<> onInfoUpdate, bool showLoading) {
    Net::Send(ActionType::LotteryInfo, onInfoUpdate, {}, showLoading);
}

void LotteryController::UpdateLotteryInfo(int freeGoldCnt, int freeGoldLeftCd, int freeDiamondLeftCd, int goldOneCost,
                                          int goldTenCost, int diamondOneCost, int diamondTenCost) {
    _freeGoldCnt = freeGoldCnt;
    SetFreeGoldCooldown(freeGoldLeftCd);
    SetFreeDiamondCooldown(freeDiamondLeftCd);
    _goldOneCost = goldOneCost;
    _goldTenCost = goldTenCost;
    _diamondOneCost = diamondOneCost;
    _diamondTenCost = diamondTenCost;
    OnInfoChange();
}

void LotteryController::StartDraw(LotteryDrawType type, Handler<> onDrawEnd) {
    lastDrawType = type;
    Net::Send(ActionType::LotteryStart, onDrawEnd, ActionParam().Short("lotteryType", static_cast<int>(type)));
}

void LotteryController::ApplyLotteryDraw(const LotteryDraw& draw) {
    ApplyDrawResult(draw);
    OnInfoChange();
}

// Besides answering, it shows a tip for a failed draw, so calling it twice shows the tip twice. It
// refers to the draw applied last.
bool LotteryController::CheckDrawSucceeded() const {
    switch (lastDrawStatus) {
        case DrawResultStatus::Success: return true;
        case DrawResultStatus::NoGoldFreeTimes: SimpleTip::ShowTip("今日免费次数已用完"); break;
        case DrawResultStatus::GoldFreeInCd:
        case DrawResultStatus::DiamondFreeInCd: SimpleTip::ShowTip("免费招募的时间还没到"); break;
        default: SimpleTip::ShowTip(TextManger::DataError);
    }
    return false;
}

void LotteryController::ApplyDrawResult(const LotteryDraw& draw) {
    // Stored for failures too, because CheckDrawSucceeded reads it afterwards.
    lastDrawStatus = draw.status;
    switch (lastDrawStatus) {
        case DrawResultStatus::Success: break;
        // A refused free draw still corrects the local state, here the count and below the
        // cooldowns, so that the display agrees with the refusal.
        case DrawResultStatus::NoGoldFreeTimes: _freeGoldCnt = 0; return;
        case DrawResultStatus::GoldFreeInCd: SetFreeGoldCooldown(draw.leftCdTime); return;
        case DrawResultStatus::DiamondFreeInCd: SetFreeDiamondCooldown(draw.leftCdTime); return;
        case DrawResultStatus::Fail: return;
    }
    // Replaced only after a success; following a failure the list still holds the awards of an
    // earlier draw.
    lastDrawAwardList = draw.awardList;
    ApplyDrawAwards();
    switch (draw.drawType) {
        case LotteryDrawType::GoldFree:
            _freeGoldCnt = draw.leftGoldFreeTimes;
            SetFreeGoldCooldown(draw.leftCdTime);
            break;
        case LotteryDrawType::DiamondFree: SetFreeDiamondCooldown(draw.leftCdTime); break;
        case LotteryDrawType::ItemDiamondDraw: {
            constexpr int TicketItemId = ItemConfig::DiamondLotteryItemTypeID;
            // A draw by ticket costs one item and no currency, so the balance is left alone.
            UserInfo::ChangeItemNum(TicketItemId, -1);
            break;
        }
        // Paid draws take over the balance from the result instead of subtracting the cost.
        default: UserInfo::UpdateCurrencyNum(draw.costCurrencyType, draw.curCurrency);
    }
}

void LotteryController::ApplyDrawAwards() {
    for (const LotteryAward& award : lastDrawAwardList) {
        // A hero whom the player already owns is booked like an item, as his soul stones are in
        // awardItemInfo.
        if (award.type == AwardType::Item || award.repeatFighter) {
            UserInfo::UpdateBagInfo(award.awardItemInfo.typeId, award.awardItemInfo.curNum);
        } else if (award.awardFighterInfo) {
            UserInfo::AddNewFighter(*award.awardFighterInfo);
        }
    }
}

int LotteryController::FreeGoldLeftCd() const {
    return EngineUtils::GetLeftTime(_freeGoldLeftCd, _freeGoldRecordTime);
}

int LotteryController::FreeDiamondLeftCd() const {
    return EngineUtils::GetLeftTime(_freeDiamondLeftCd, _freeDimondRecordTime);
}

// The seconds only mean something together with the moment they were noted, so both are always set
// here: 600 s noted 100 s ago leave 500 s. No timer has to count down.
void LotteryController::SetFreeGoldCooldown(int seconds) {
    _freeGoldLeftCd = seconds;
    _freeGoldRecordTime = EngineUtils::GetTimeNow();
}

void LotteryController::SetFreeDiamondCooldown(int seconds) {
    _freeDiamondLeftCd = seconds;
    _freeDimondRecordTime = EngineUtils::GetTimeNow();
}

void LotteryController::OnInfoChange() {
    EventManager::DispatchSimpleEvent(CustomEventType::LotteryInfoChange);
}
