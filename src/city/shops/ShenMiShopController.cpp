#include "city/shops/ShenMiShopController.h"

#include "app/EngineUtils.h"
#include "city/shops/ShopView.h"
#include "net/Net.h"
#include "platform/ui/Follower.h"

void ShenMiShopController::OnStart() {
    ShowOpen(false);
    RefreshInfo();
}

void ShenMiShopController::RefreshInfo() {
    Net::Send(ActionType::ShenMiShopInfo, {this, &ShenMiShopController::OnMerchantInfoLoaded});
}

void ShenMiShopController::OnMerchantInfoLoaded(ActionResult* result) {
    const bool isOpen = result->Short("IsOpen") != 0;
    const int leftTime = result->Int("leftTime");
    ShowOpen(isOpen);
    if (ShopView* shop = ShopView::Current()) shop->UpdateDisplay();  // closes the shop if the merchant has left
    if (leftTime <= 0) return;
    StartRoutine(EngineUtils::TimeTickCountDown(leftTime, nullptr, [this] { OnTimeOver(); }));
}

// The merchant leaves or returns now. His house closes before the server answers, since a phone may have no network
// right after waking up.
void ShenMiShopController::OnTimeOver() {
    ShowOpen(false);
    RefreshInfo();
}

void ShenMiShopController::ShowOpen(bool isOpen) {
    ShenMiCollider->SetEnabled(isOpen);
    Hud->SetActive(isOpen);
    if (auto* flagFollower = Hud->Get<Follower>())
        flagFollower->OnAnimate();  // moves the flag to its position in the same frame
    openHouseModel->SetActive(isOpen);
    closedHouseModel->SetActive(!isOpen);
}
