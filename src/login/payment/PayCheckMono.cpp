#include "login/payment/PayCheckMono.h"

#include "app/EventManager.h"
#include "app/PlayerStateLoader.h"
#include "app/texts/TextManger.h"
#include "app/ui/TipPool.h"
#include "login/payment/ChargeMgr.h"
#include "net/Net.h"
#include "player/UserInfo.h"

void PayCheckMono::OnCreate() {
    if (s_instance) {
        Destroy(this);
        return;
    }
    s_instance = this;
    gameObject->KeepAcrossScenes();
}

void PayCheckMono::StartPayCheck(const std::string& selfOrderStr) {
    // The channel (app store) can report a payment late: after a log-out, or when the payment is already confirmed.
    if (selfOrderStr.empty() || selfOrderStr == m_lastPaidOrderId) return;
    m_pollRoutine.Stop();
    m_polledOrderId = selfOrderStr;
    m_pollRoutine = StartRoutine(PollOrder(selfOrderStr), "payCheck");
}

Routine PayCheckMono::PollOrder(std::string orderId) {
    // The pointer expires at log-out, which ends the polling: the order doesn't concern the next player.
    const std::weak_ptr<ChargeMgr> chargeMgrOfPayer = UserInfo::chargeMgr;
    for (float remainingSeconds = maxCheckTime; remainingSeconds > 0 && !chargeMgrOfPayer.expired();
         remainingSeconds -= PayCheckInterval) {
        UserInfo::chargeMgr->IsOrderSuccess(orderId, {this, [this, orderId](bool isPaid) {
                                                          if (isPaid) OnOrderPaid(orderId);
                                                      }});
        co_await Seconds(PayCheckInterval);
    }
}

// Ignores replies for an earlier order: on a slow connection, several replies arrive together.
void PayCheckMono::OnOrderPaid(const std::string& orderId) {
    if (orderId != m_polledOrderId) return;
    m_lastPaidOrderId = std::exchange(m_polledOrderId, {});
    ChargeMgr& charge = *UserInfo::chargeMgr;
    SimpleTip::ShowTip(std::exchange(charge.ShowGetFirstParReward, false) ? TextManger::PaySuccessFirstTime
                                                                          : TextManger::PaySuccess);
    if (std::exchange(charge.IsBuyAllFighter, false)) {
        const auto notifySuccess = [] { EventManager::DispatchSimpleEvent(CustomEventType::BuyAllFighterSuccess); };
        Net::Send(ActionType::AllFighterInfo, Net::Then(Handler<>(this, notifySuccess)), {}, false,
                  {PlayerStateLoader::Instance(), &PlayerStateLoader::MarkStale});
    }
    StopPayCheckCoroutine();
}
