/*
 * Asks the server again and again whether an order is paid, and rewards the first positive answer
 * with a message. ChargeMgr::UnpaidOrders steers it all: an order must be in the map to be polled,
 * and taking it out ends the polling and makes later replies harmless.
 */
#include "login/payment/PayCheckMono.h"

#include "app/EventManager.h"
#include "app/texts/TextManger.h"
#include "app/ui/TipPool.h"
#include "city/menu/MainCityUiMenu.h"
#include "game/PlayerStateLoader.h"
#include "login/payment/ChargeMgr.h"
#include "net/Net.h"
#include "player/UserInfo.h"

void PayCheckMono::OnCreate() {
    // A second instance removes itself, so the first one and its running checks survive a change
    // of scene.
    if (s_instance) {
        Destroy(this);
        return;
    }
    s_instance = this;
    gameObject->KeepAcrossScenes();
}

static bool IsUnpaid(const std::string& orderId) {
    return UserInfo::chargeMgr->UnpaidOrders.contains(orderId);
}

void PayCheckMono::StartPayCheck(const std::string& selfOrderStr) {
    // The channel (app store) can report a payment late: after a log-out, or when the payment is already confirmed.
    if (!IsUnpaid(selfOrderStr)) return;
    // Routines are named after their order, so a repeated start replaces the old check and begins
    // a new time limit.
    StopPayCheckCoroutine(selfOrderStr);
    StartRoutine(PollOrder(selfOrderStr), selfOrderStr);
}

// Takes the id by value, since the routine outlives the caller's string. It asks at once and then
// every 5 seconds, at most 120 times in 600 seconds.
Routine PayCheckMono::PollOrder(std::string orderId) {
    const auto onReply = [this, orderId](bool isPaid) {
        if (isPaid) OnOrderPaid(orderId);
    };
    for (float remainingSeconds = maxCheckTime; remainingSeconds > 0 && IsUnpaid(orderId);
         remainingSeconds -= PayCheckInterval) {
        UserInfo::chargeMgr->IsOrderSuccess(orderId, {this, onReply});
        co_await Seconds(PayCheckInterval);
    }
}

void PayCheckMono::OnOrderPaid(const std::string& orderId) {
    ChargeMgr& charge = *UserInfo::chargeMgr;
    // Removes the order but keeps its entry, whose product id is needed below.
    const auto order = charge.UnpaidOrders.extract(orderId);
    if (order.empty()) return;  // on a slow connection, several replies for an order arrive together
    SimpleTip::ShowTip(std::exchange(charge.ShowGetFirstParReward, false) ? TextManger::PaySuccessFirstTime
                                                                          : TextManger::PaySuccess);
    if (order.mapped() == MainCityUiMenu::AllFighterBagChargeId) {
        const auto notifySuccess = [] { EventManager::DispatchSimpleEvent(CustomEventType::BuyAllFighterSuccess); };
        Net::Send(ActionType::AllFighterInfo, {this, notifySuccess}, {}, false,
                  {PlayerStateLoader::Instance(), &PlayerStateLoader::MarkStale});
    }
}
