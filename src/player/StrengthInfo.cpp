/*
 * Holds the stamina values of the last reply with the time they were stored, from which
 * GetLeftTime derives the running countdown. Full updates end in UpdateInfo, which stores all
 * values before it dispatches the change event, so listeners read the new state.
 */
#include "player/StrengthInfo.h"

#include <utility>

#include "app/EngineUtils.h"
#include "app/EventManager.h"
#include "config/items/ItemConfig.h"
#include "net/Net.h"
#include "net/records/NetStrengInfo.h"
#include "platform/base/Numbers.h"
#include "player/UserInfo.h"

void StrengthInfo::UpdateInfo(int curNum, int maxNum, int leftTime) {
    _recordTime = EngineUtils::GetTimeNow();
    _curLeftTime = leftTime;
    _curStrength = curNum;
    _maxStrength = maxNum;
    EventManager::DispatchSimpleEvent(CustomEventType::User_Strength_Change);
}

void StrengthInfo::UpdateFromNet(const NetStrengInfo& netStrengInfo) {
    UpdateInfo(netStrengInfo.curStrength, netStrengInfo.maxStrength, netStrengInfo.leftCdTime);
}

void StrengthInfo::UpdateCurStrength(int curNum) {
    // An unchanged number dispatches nothing. The countdown keeps its old start, because no new
    // time comes with this value.
    if (std::exchange(_curStrength, curNum) != curNum) {
        EventManager::DispatchSimpleEvent(CustomEventType::User_Strength_Change);
    }
}

int StrengthInfo::GetLeftTime() const {
    return EngineUtils::GetLeftTime(_curLeftTime, _recordTime);
}

void StrengthInfo::UpdateFromResult(const ActionResult& result) {
    UpdateInfo(result.Short("curStrength"), result.Short("maxStrength"), result.Int("leftCdTime"));
}

void StrengthInfo::UpdateBuyInfo(const ActionResult& result) {
    leftBuyCnt = result.Short("leftBuyCnt");
    buyCurrencyType = static_cast<CurrencyType>(result.Short("needTypeId"));
    buyCurrencyNum = result.Int("costItemCnt");
}

// Called for replies without stamina values: each new level of the lord adds one point to the maximum stamina.
void StrengthInfo::RaiseMaxForLevelUps(int levels) {
    // UpdateInfo restarts the clock, so it gets the time still left: of 60 seconds with 20 gone,
    // it gets 40. Passing _curLeftTime would start the 60 again. The sum is a double, so it can't
    // overflow an int before Truncate.
    UpdateInfo(_curStrength, Truncate(static_cast<double>(_maxStrength) + levels), GetLeftTime());
    SendRefreshReq();
}

void StrengthInfo::SendRefreshReq() {
    constexpr bool ShowLoading = false;
    Net::Send(ActionType::GetStrengthInfo, nullptr, {}, ShowLoading);
}

void StrengthInfo::SendBuyReq() {
    Net::Send(ActionType::BuyStrength);
}
