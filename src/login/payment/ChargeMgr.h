#pragma once
#include <string>

#include "app/EventSubject.h"
#include "platform/base/OrderedMap.h"

class ActionResult;
struct U8PayParams;

// The player's VIP level and payments.
class ChargeMgr : public EventSubject {
public:
    static constexpr const char* VipLvChange = "vipChange";
    static constexpr const char* ChargeCntChange = "chargeChange";
    static constexpr const char* VipExpChange = "vipExpChange";
    static constexpr const char* DoubleMapChange = "doubleMapChange";

    int VipLv = 0;
    int TotalChargeCnt = 0;
    int CurVipExp = 0;
    bool HaveCharge = true;               // has paid at least once
    bool ShowGetFirstParReward = false;   // the next payment is the first one, which brings a gift
    OrderedMap<int, int> DouleRewardMap;  // prices that no longer bring double
    std::string CurSelfOrderStr;          // the present order
    bool IsBuyAllFighter = false;         // it is for the bundle of all heroes

    void UpdateVipLv(int newLv);
    void UpdateChargeCnt(int num);
    void UpdateVipExp(int vipExp);
    void UpdateDoubleMap(OrderedMap<int, int> doubleMap);
    bool CanGetFirstDoublePay(int payAmount) const { return !DouleRewardMap.Contains(payAmount); }

    void UpdateAllInfo(Handler<> onResult);
    void TakeInfo(const ActionResult& result);

    // An order goes from the pay centre through the channel, or without one straight to the game server, which then
    // says when it is paid.
    void GetPayParam(int totalPrice, int itemNum, const std::string& itemName, int productId,
                     Handler<const U8PayParams&> onGetParam);
    void DirectPay(int totalPrice);
    void IsOrderSuccess(const std::string& selfOrderId, Handler<bool> resultAction);
    void OnPaid(const ActionResult& result);  // by an order or by a card
    void OnReturnPay();                       // shows what was paid, in the city

private:
    bool init = false;  // told by the server: from then on a new level is news
};
