/*
 * Creates orders at the pay centre, remembers them until they are paid and applies the result of a
 * payment to the player's data. Both ways to pay start with RequestOrder and enter the new order
 * id in UnpaidOrders. GetPayParam then hands the caller a filled set of parameters for the
 * channel, while DirectPay sends the payment itself and starts the polling in PayCheckMono. That
 * polling asks through IsOrderSuccess, whereas OnPaymentResult brings the new balances.
 */
#include "city/MainCityManager.h"
#include "city/activities/ActivityManager.h"
#include "login/channel/ISdk.h"
#include "login/payment/ChargeMgr.h"
#include "login/payment/PayCheckMono.h"
#include "modes/league/QunXiongManager.h"
#include "modes/survival/SurviveLogicManager.h"
#include "net/Net.h"
#include "net/NetWriter.h"
#include "platform/base/Log.h"
#include "platform/services/Device.h"
#include "player/LordInfo.h"
#include "player/StrengthInfo.h"
#include "player/UserInfo.h"
#include "social/mail/MailManager.h"

namespace {

// The pay centre speaks the same protocol at another address. A request reads the address when it starts, so it is
// changed for this request only.
void RequestOrder(int totalPrice, int serverId, int retailId, Handler<ActionResult*> onOrderCreated) {
    Log::Line("PayCenterUrl:" + UserInfo::PayCenterUrl);
    NetWriter::SetUrl(UserInfo::PayCenterUrl);
    const ActionParam param = ActionParam()
                                  .Text("payAmountStr", std::to_string(totalPrice))
                                  .Int("serverId", serverId)
                                  .Int("retailId", retailId);
    Net::Send(ActionType::GetNewOrder, std::move(onOrderCreated), param);
    // Without this step, the game's later requests would go to the pay centre too.
    NetWriter::SetUrl(UserInfo::curServerHttpAddr);
}

}  // namespace

void ChargeMgr::GetPayParam(int totalPrice, int itemNum, const std::string& itemName, int productId,
                            Handler<const U8PayParams&> onGetParam) {
    // Copies the arguments, because the reply arrives after GetPayParam has returned and the
    // caller's strings may be gone.
    const auto onOrderCreated = [=, this](ActionResult* result) {
        U8PayParams params;
        params.orderID = result->Text("selfOrderId");
        params.serverId = std::to_string(UserInfo::CurServerId());
        params.serverName = UserInfo::CurServerName();
        params.buyNum = 1;
        params.coinNum = UserInfo::diamondNum();
        params.roleId = std::to_string(UserInfo::RoleId);
        params.roleName = UserInfo::nickname;
        params.roleLevel = UserInfo::lordInfo->level;
        params.price = totalPrice;
        params.productName = itemName;
        params.productDesc = itemName;
        params.productNum = itemNum;
        params.productId = std::to_string(productId);
        params.vip = std::to_string(VipLv);
        params.payNotifyUrl = UserInfo::PayCenterUrl;
        params.extension = Device::Identifier();
        // Must happen before the caller gets the parameters: PayCheckMono ignores an order that
        // isn't in this map.
        UnpaidOrders[params.orderID] = productId;
        onGetParam(params);
    };
    RequestOrder(totalPrice, UserInfo::CurServerId(), UserInfo::SdkMgr()->GetRetailId(), {this, onOrderCreated});
}

// Sends two requests in a row, since the payment needs the order id from the first reply. The
// order is entered as unpaid before the second request, so that the check started after it finds
// the order.
void ChargeMgr::DirectPay(int totalPrice, int productId) {
    const auto onOrderCreated = [=, this](ActionResult* result) {
        const std::string orderId = result->Text("selfOrderId");
        UnpaidOrders[orderId] = productId;
        const auto onTestPaymentSent = [this, orderId] {
            OnReturnPay();
            PayCheckMono::Instance()->StartPayCheck(orderId);
        };
        Net::Send(ActionType::PayTest, {this, onTestPaymentSent},
                  ActionParam().Text("payAmountStr", std::to_string(totalPrice)).Text("selfOrderId", orderId));
    };
    RequestOrder(totalPrice, 1, 0, {this, onOrderCreated});
}

// Only passes the answer on. Removing a paid order from UnpaidOrders is left to the receiver.
void ChargeMgr::IsOrderSuccess(const std::string& selfOrderId, Handler<bool> resultAction) {
    Net::Send(ActionType::OrderSuccess, Net::Then(resultAction), ActionParam().Text("selfOrderId", selfOrderId), false);
}

void ChargeMgr::OnPaymentResult(const ActionResult& result) {
    // Set before the updates below send their events, so that listeners already see a player who
    // has paid.
    HaveCharge = true;
    // The level, the experience and the payment total replace the old values instead of being
    // added to them, so applying the same result twice does no harm to them.
    UpdateVipLv(result.Int("curVipLv"));
    UpdateVipExp(result.Int("curVipExp"));
    UpdateChargeCnt(result.Int("curPayTotal"));
    UserInfo::SetDiamondNum(result.Int("curDiamond"));
    UserInfo::mailManger->RefreshMailList(nullptr, false);  // the gift for the first payment arrives by mail
    UserInfo::ActivityManager->UpdateBriefActivityList(nullptr, false);
    UpdateDoubleMap(result.Get<OrderedMap<int, int>>("douleRewardMap"));
    UserInfo::strength->leftBuyCnt = result.Int("buyStrengthCnt");
    UserInfo::QunXiongManager->UpdateTodayCanBuyCnt(result.Int("qunxiongCanBuyCnt"));
    UserInfo::surviveManager->CanResetTimes = result.Int("resetSurviveCnt");
}

void ChargeMgr::OnReturnPay() {
    // The reply to a payment can arrive when the player has already left the city, and then there
    // is no city manager to open the window.
    if (MainCityManager::Instance()) MainCityManager::Open(UIType::ChargeWindow);
}
