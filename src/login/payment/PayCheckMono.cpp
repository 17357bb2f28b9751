#include "login/payment/PayCheckMono.h"

#include "app/EventManager.h"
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
    if (selfOrderStr.empty() || selfOrderStr == m_paid) return;
    m_check.Stop();
    m_order = selfOrderStr;
    m_check = StartRoutine(Check(selfOrderStr), "payCheck");
}

Routine PayCheckMono::Check(std::string order) {
    // The pointer expires at log-out, which ends the polling: the order doesn't concern the next player.
    const std::weak_ptr<ChargeMgr> payer = UserInfo::chargeMgr;
    for (float left = maxCheckTime; left > 0 && !payer.expired(); left -= PayCheckInterval) {
        UserInfo::chargeMgr->IsOrderSuccess(order, {this, [this, order](bool paid) {
                                                        if (paid) OnPaid(order);
                                                    }});
        co_await Seconds(PayCheckInterval);
    }
}

// Ignores replies for an earlier order: on a slow connection, several replies arrive together.
void PayCheckMono::OnPaid(const std::string& order) {
    if (order != m_order) return;
    m_paid = std::exchange(m_order, {});
    ChargeMgr& charge = *UserInfo::chargeMgr;
    SimpleTip::ShowTip(std::exchange(charge.ShowGetFirstParReward, false) ? TextManger::PaySuccessFirstTime
                                                                          : TextManger::PaySuccess);
    if (std::exchange(charge.IsBuyAllFighter, false)) {
        const auto tell = [] { EventManager::DispatchSimpleEvent(CustomEventType::BuyAllFighterSuccess); };
        Net::Send(ActionType::AllFighterInfo, Net::Then(Handler<>(this, tell)));
    }
    StopPayCheckCoroutine();
}
