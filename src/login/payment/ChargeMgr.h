#pragma once
#include <map>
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
    bool HaveCharge = true;                   // has paid at least once; true until the server says otherwise
    bool ShowGetFirstParReward = false;       // the next "payment succeeded" message mentions the first-payment gift
    OrderedMap<int, int> DouleRewardMap;      // keys: prices whose one-time double diamonds were already granted
    std::map<std::string, int> UnpaidOrders;  // product ids of this login's orders by order id, until they are paid

    void UpdateVipLv(int newLv);
    void UpdateChargeCnt(int num);
    void UpdateVipExp(int vipExp);
    void UpdateDoubleMap(OrderedMap<int, int> doubleMap);
    bool CanGetFirstDoublePay(int payAmount) const { return !DouleRewardMap.Contains(payAmount); }

    void UpdateAllInfo(Handler<> onResult);
    void ApplyVipInfo(const ActionResult& result);

    // Creates an order at the pay centre. It is paid through the channel (app store) or, in builds without one,
    // directly by the game server, which then reports the payment.
    void GetPayParam(int totalPrice, int itemNum, const std::string& itemName, int productId,
                     Handler<const U8PayParams&> onGetParam);
    void DirectPay(int totalPrice, int productId);
    void IsOrderSuccess(const std::string& selfOrderId, Handler<bool> resultAction);
    void OnPaymentResult(const ActionResult& result);  // handles the result of an order or of a payment by card
    void OnReturnPay();                                // opens the payment window if the player is in the city

private:
    bool init = false;  // true after the first reply; only later rises of the VIP level are announced to the player
};
