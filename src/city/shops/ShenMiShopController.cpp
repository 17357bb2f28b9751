#include "city/shops/ShenMiShopController.h"

#include "app/EngineUtils.h"
#include "city/shops/ShopView.h"
#include "net/Net.h"
#include "platform/ui/Follower.h"
#include "platform/ui/Input.h"
#include "player/UserInfo.h"

void ShenMiShopController::OnStart() {
    ShowOpen(false);
    m_routine = StartRoutine(RequestInfo());
}

// Repeats the request until a reply arrives, since a phone may have no network right after waking up. The first request
// of a day starts the merchant's visit, so it waits until the player touches the screen: a city that is left open
// overnight must not use up his hour.
Routine ShenMiShopController::RequestInfo() {
    constexpr float RetrySeconds = 30;
    constexpr int ClockToleranceSeconds = 10;
    const DateTime now{Net::ServerTime().seconds + ClockToleranceSeconds};
    if (m_lastReplyTime.IsSet() && !m_lastReplyTime.IsSameDay(now)) co_await Until(&Input::IsPointerDown);
    for (;;) {
        constexpr bool ShowLoading = false;  // must not block taps: the player hasn't asked for anything
        Net::Send(ActionType::ShenMiShopInfo, {this, &ShenMiShopController::OnMerchantInfoLoaded}, {}, ShowLoading);
        co_await RealSeconds(RetrySeconds);
    }
}

void ShenMiShopController::OnMerchantInfoLoaded(ActionResult* result) {
    m_routine.Stop();
    m_lastReplyTime = Net::ServerTime();
    const bool isOpen = result->Short("IsOpen") != 0;
    const int leftTime = result->Int("leftTime");
    ShowOpen(isOpen);
    if (ShopView* shop = ShopView::Current()) shop->OnMerchantInfoChange(isOpen);
    if (leftTime <= 0) return;
    m_routine = StartRoutine(EngineUtils::TimeTickCountDown(leftTime, nullptr, [this] { OnTimeOver(); }));
}

// The merchant leaves or returns now. His house and his shop close before the server answers.
void ShenMiShopController::OnTimeOver() {
    ShowOpen(false);
    UserInfo::shops.erase(ShopType::ShenMiShop);
    if (ShopView* shop = ShopView::Current()) shop->OnMerchantInfoChange(false);
    m_routine = StartRoutine(RequestInfo());
}

void ShenMiShopController::ShowOpen(bool isOpen) {
    ShenMiCollider->SetEnabled(isOpen);
    Hud->SetActive(isOpen);
    if (auto* flagFollower = Hud->Get<Follower>())
        flagFollower->OnAnimate();  // moves the flag to its position in the same frame
    openHouseModel->SetActive(isOpen);
    closedHouseModel->SetActive(!isOpen);
}
