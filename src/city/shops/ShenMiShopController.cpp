#include "city/shops/ShenMiShopController.h"

#include "app/EngineUtils.h"
#include "app/ui/TipPool.h"
#include "city/shops/ShopView.h"
#include "net/Net.h"
#include "platform/base/Format.h"
#include "platform/ui/Follower.h"
#include "platform/ui/Input.h"
#include "player/UserInfo.h"

void ShenMiShopController::OnStart() {
    ShowOpen(false);
    m_scheduleRoutine = StartRoutine(RequestInfo());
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
    m_scheduleRoutine.Stop();
    m_lastReplyTime = Net::ServerTime();
    const bool isOpen = result->Short("IsOpen") != 0;
    const int leftTime = result->Int("leftTime");
    m_nextVisitTime = isOpen || leftTime <= 0 ? DateTime{} : DateTime{m_lastReplyTime.seconds + leftTime};
    ShowOpen(isOpen);
    if (ShopView* shop = ShopView::Current()) shop->OnMerchantInfoChange(isOpen);
    if (leftTime <= 0) return;
    // One second more, since the clocks of client and server don't tick at the same moment.
    m_scheduleRoutine = StartRoutine(EngineUtils::TimeTickCountDown(leftTime + 1, nullptr, [this] { OnTimeOver(); }));
}

// The merchant leaves or returns now. His house and his shop close before the server answers.
void ShenMiShopController::OnTimeOver() {
    m_nextVisitTime = {};
    ShowOpen(false);
    UserInfo::shops.erase(ShopType::ShenMiShop);
    if (ShopView* shop = ShopView::Current()) shop->OnMerchantInfoChange(false);
    m_scheduleRoutine = StartRoutine(RequestInfo());
}

void ShenMiShopController::OpenShop() {
    if (Hud->ActiveSelf()) return ShopView::Open(ShopType::ShenMiShop);
    if (!m_nextVisitTime.IsSet()) return SimpleTip::ShowTip("正在打听神秘商人的行踪");
    constexpr int ClockToleranceSeconds = 30;  // the time may be a few seconds before the full hour
    const DateTime visit{m_nextVisitTime.seconds + ClockToleranceSeconds};
    const DateParts time = visit.Local();
    SimpleTip::ShowTip(visit.IsSameDay(Net::ServerTime())
                           ? Format("神秘商人外出了，今天{0}:{1:D2}回来", time.hour, time.minute)
                           : "神秘商人外出了，明天回来");
}

void ShenMiShopController::ShowOpen(bool isOpen) {
    Hud->SetActive(isOpen);
    if (auto* flagFollower = Hud->Get<Follower>())
        flagFollower->OnAnimate();  // moves the flag to its position in the same frame
    openHouseModel->SetActive(isOpen);
    closedHouseModel->SetActive(!isOpen);
}
