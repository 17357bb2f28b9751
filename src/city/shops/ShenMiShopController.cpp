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
    Net::Send(ActionType::ShenMiShopInfo, {this, &ShenMiShopController::OnInfo});
}

void ShenMiShopController::OnInfo(ActionResult* result) {
    const bool isOpen = result->Short("IsOpen") != 0;
    const int leftTime = result->Int("leftTime");
    ShowOpen(isOpen);
    if (ShopView* shop = ShopView::Current()) shop->UpdateDisplay();  // the visit that it shows may be over
    if (!isOpen || leftTime <= 0) return;
    StartRoutine(EngineUtils::TimeTickCountDown(leftTime, nullptr, [this] { OnLeave(); }));
}

// A phone that has just woken up may reach nobody yet.
void ShenMiShopController::OnLeave() {
    ShowOpen(false);
    RefreshInfo();
}

void ShenMiShopController::ShowOpen(bool isOpen) {
    ShenMiCollider->SetEnabled(isOpen);
    Hud->SetActive(isOpen);
    if (auto* flag = Hud->Get<Follower>()) flag->OnAnimate();  // it is in its place at once
    openHouse->SetActive(isOpen);
    shutHouse->SetActive(!isOpen);
}
