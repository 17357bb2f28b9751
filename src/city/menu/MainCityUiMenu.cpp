/*
 * Connects the buttons of the side menu and requests the state of payments and of the bundle as
 * soon as the menu is created. The number of remaining videos is shown once at the start and again
 * after each event for a watched video. Buying the bundle takes three steps: a request, its reply,
 * and a question to the player.
 */
#include "city/menu/MainCityUiMenu.h"

#include "app/EventManager.h"
#include "app/texts/TextManger.h"
#include "app/ui/TipOption.h"
#include "app/ui/TipPool.h"
#include "city/MainCityManager.h"
#include "login/ads/AdManager.h"
#include "login/channel/ISdk.h"
#include "login/payment/ChargeMgr.h"
#include "login/payment/ChargeWindow.h"
#include "net/Net.h"
#include "player/UserInfo.h"

void MainCityUiMenu::OnCreate() {
    OnClick(vipBtn, {this, [] { MainCityManager::Open<ChargeWindow>(false); }});
    OnClick(buyAllFighterBtn, {this, &MainCityUiMenu::ClickOnBuyAllFighter});
    UserInfo::chargeMgr->UpdateAllInfo(nullptr);
    Net::Send(ActionType::GetLimitBagInfo);
    EventManager::AddEventListener(CustomEventType::WatchAdTaskSuccess, {this, &MainCityUiMenu::OnWatchAdTaskSuccess});
    ShowRemainingVideos();
}

void MainCityUiMenu::ShowRemainingVideos() {
    ADNotifyView->ShowNotify(AdManager::Instance()->GetLeftWatchCnt(AdManager::ADTaskAdID));
}

void MainCityUiMenu::ClickOnBuyAllFighter() {
    // Asks again at each click, although OnCreate has sent the same request, so that the offer
    // depends on a fresh reply.
    Net::Send(ActionType::GetLimitBagInfo, {this, &MainCityUiMenu::OnBundleInfoLoaded});
}

void MainCityUiMenu::OnBundleInfoLoaded(ActionResult* result) {
    if (!result->Bool("canBuyTotalFighter")) {
        SimpleTip::ShowTip(TextManger::CantBuyAllFighterBag);
        return;
    }
    // Handed to the question instead of being called here. Both ways of payment use the same price
    // and charge id.
    const auto buyBundle = [] {
        if (UserInfo::IsUsingSdk) {
            UserInfo::SdkMgr()->PayFixNum(AllFighterPriceYuan, 1, TextManger::AllFighterBagTitle,
                                          AllFighterBagChargeId);
        } else {
            UserInfo::chargeMgr->DirectPay(AllFighterPriceYuan, AllFighterBagChargeId);
        }
    };
    TipOption::Ask(TextManger::AllFighterBagContent, buyBundle);
}
