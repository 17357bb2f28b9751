/*
 * Shows the gift for the first payment and leads to the offers. The text depends on
 * ChargeMgr::HaveCharge, and the button replaces this window with the payment window.
 */
#include "login/payment/ShouChongWindow.h"

#include "app/texts/TextManger.h"
#include "city/MainCityManager.h"
#include "config/items/ItemConfig.h"
#include "login/payment/ChargeMgr.h"
#include "login/payment/ChargeWindow.h"
#include "player/UserInfo.h"
#include "player/items/ItemSlots.h"

void ShouChongWindow::Init() {
    OnClick(chargeBtn, {this, &ShouChongWindow::ClickOnCharge});
    FullScreenWindow::Init();
}

void ShouChongWindow::UpdateDisplay() {
    // HaveCharge is true until the server says otherwise, so before its first reply the text says
    // that the gift was already sent.
    descLb->text = UserInfo::chargeMgr->HaveCharge ? "首充礼包已发送至主公邮箱" : "首次充值任意金额，礼包立即送到邮箱";
}

void ShouChongWindow::ClickOnCharge() {
    Hide();
    // True selects the page of offers rather than the VIP benefits.
    MainCityManager::Open<ChargeWindow>(true);
}

static const Template<ShouChongWindow> shouChongWindow("Prefabs/UI/ShouChongWindow", [](ShouChongWindow& window,
                                                                                        Layout& ui) {
    constexpr int GoldReward = 50000;  // must equal the amount of gold that the server grants
    ui.Window(window, "首充礼包", 620, 440);
    ui.Space();
    window.descLb = ui.Label(22, 540);
    ui.Column({.width = 130, .gap = 8, .crossAlign = Align::Middle}, [&] {
        auto* giftSlot = ui.Use<ItemAwardSlot>("Prefabs/UI/ItemAwardSlot");
        giftSlot->icon->size = {64, 64};
        // This only displays the amount; no gold is granted here.
        giftSlot->ShowAward(ItemConfig::Gold, GoldReward);
    });
    ui.Label(19, 540, Theme::Cost)->text = "各档首次充值，钻石双倍";
    ui.Space();
    window.chargeBtn = ui.Button(TextManger::ChargeBtnText, 220, 62);
});
