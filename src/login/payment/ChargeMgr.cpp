/*
 * Keeps the player's VIP level, VIP experience, payment total and used double rewards in step with
 * the server's numbers. ApplyVipInfo spreads a reply over the setters, which store a value and
 * tell the listeners. A level or total that hasn't changed is dropped silently, while the
 * experience and the map are announced on each call.
 */
#include "login/payment/ChargeMgr.h"

#include <utility>

#include "app/EventManager.h"
#include "net/Net.h"
#include "player/UserInfo.h"

void ChargeMgr::UpdateVipLv(int newLv) {
    if (newLv == VipLv) return;
    VipLv = newLv;
    if (init) EventManager::DispatchSimpleEvent(CustomEventType::VIP_Level_Up);
    DispatchEvent(VipLvChange);
}

void ChargeMgr::UpdateChargeCnt(int num) {
    // The new total is stored in any case; exchange returns the old one for the comparison.
    if (std::exchange(TotalChargeCnt, num) == num) return;
    DispatchEvent(ChargeCntChange);
    // Updates the activities, since some are only for players who have paid.
    EventManager::DispatchSimpleEvent(CustomEventType::ActivityNotifyChange);
}

void ChargeMgr::UpdateVipExp(int vipExp) {
    CurVipExp = vipExp;
    DispatchEvent(VipExpChange);
}

void ChargeMgr::UpdateDoubleMap(OrderedMap<int, int> doubleMap) {
    DouleRewardMap = std::move(doubleMap);
    DispatchEvent(DoubleMapChange);
}

void ChargeMgr::UpdateAllInfo(Handler<> onResult) {
    Net::Send(ActionType::VipInfo, onResult);
}

void ChargeMgr::ApplyVipInfo(const ActionResult& result) {
    UpdateVipLv(result.Int("curVipLv"));
    UpdateVipExp(result.Int("curVipExp"));
    const bool hasPaid = result.Int("payTotal") > 0;
    // True only for a step from unpaid to paid. HaveCharge starts as true, so the first reply for
    // a player who paid long ago doesn't set the flag.
    if (!std::exchange(HaveCharge, hasPaid) && hasPaid) ShowGetFirstParReward = true;
    UpdateChargeCnt(result.Int("payTotal"));
    UpdateDoubleMap(result.Get<OrderedMap<int, int>>("douleRewardMap"));
    UserInfo::SetDiamondNum(result.Int("curDiamond"));
    // Must come last: the level in the first reply is then stored without a VIP_Level_Up event.
    init = true;
}
