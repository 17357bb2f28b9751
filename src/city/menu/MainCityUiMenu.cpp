#include "city/menu/MainCityUiMenu.h"

#include "app/EventManager.h"
#include "app/texts/TextManger.h"
#include "app/ui/TipOption.h"
#include "app/ui/TipPool.h"
#include "app/ui/UIManager.h"
#include "city/MainCityManager.h"
#include "login/AdManager.h"
#include "login/ChargeMgr.h"
#include "login/ISdk.h"
#include "net/Net.h"
#include "player/UserInfo.h"

void MainCityUiMenu::OnCreate() {
    OnClick(chargeBtn, {this, &MainCityUiMenu::OpenCharge});
    OnClick(vipBtn, {this, &MainCityUiMenu::OpenCharge});
    OnClick(activityBtn, {this, &MainCityUiMenu::OpenActivities});
    OnClick(MingJiangBtn, {this, &MainCityUiMenu::OpenActivities});
    OnClick(signBtn, {this, &MainCityUiMenu::OpenSign});
    OnClick(rankBtn, {this, &MainCityUiMenu::OpenRanks});
    OnClick(ADTaskBtn, {this, &MainCityUiMenu::OpenAdTasks});
    OnClick(buyAllFighterBtn, {this, &MainCityUiMenu::ClickOnBuyAllFighter});
    UserInfo::chargeMgr->UpdateAllInfo(nullptr);
    Net::Send(ActionType::GetLimitBagInfo, nullptr, {}, true);
    EventManager::AddEventListener(CustomEventType::WatchAdTaskSuccess, {this, &MainCityUiMenu::OnWatchAdTaskSuccess});
}

void MainCityUiMenu::OnDestroy() {
    EventManager::RemoveEventListener(CustomEventType::WatchAdTaskSuccess,
                                      {this, &MainCityUiMenu::OnWatchAdTaskSuccess});
}

void MainCityUiMenu::OpenCharge(GameObject*) {
    MainCityManager::Instance()->Open(UIType::ChargeWindow);
}
void MainCityUiMenu::OpenActivities(GameObject*) {
    MainCityManager::Instance()->Open(UIType::ActivityWindow);
}
void MainCityUiMenu::OpenSign(GameObject*) {
    MainCityManager::Instance()->Open(UIType::SighInWindow);
}
void MainCityUiMenu::OpenRanks(GameObject*) {
    MainCityManager::Instance()->Open(UIType::AllRankWindow);
}
void MainCityUiMenu::OpenAdTasks(GameObject*) {
    MainCityManager::Instance()->Open(UIType::UIAdTaskWindow);
}

void MainCityUiMenu::OnWatchAdTaskSuccess(BaseEventBody&) {
    ADNotifyView->ShowNotify(AdManager::Instance()->GetLeftWatchCnt(AdManager::ADTaskAdID) > 0 ? 1 : 0);
}

void MainCityUiMenu::ClickOnBuyAllFighter(GameObject*) {
    Net::Send(ActionType::GetLimitBagInfo, {this, &MainCityUiMenu::OnBuyInfo}, {}, true);
}

void MainCityUiMenu::OnBuyInfo(ActionResult* result) {
    if (!result->Bool("canBuyTotalFighter")) {
        SimpleTip::ShowTip(TextManger::CantBuyAllFighterBag);
        return;
    }
    const auto buy = [] {
        UserInfo::chargeMgr->IsBuyAllFighter = true;
        if (UserInfo::IsUsingSdk) {
            UserInfo::SdkMgr()->PayFixNum(AllFighterPrice, 1, TextManger::AllFighterBagTitle, AllFighterBagChargeId);
        } else {
            UserInfo::chargeMgr->DirectPay(AllFighterPrice);
        }
    };
    if (TipOption* dialog = UIManager::GetTipOption()) {
        dialog->Show(TextManger::AllFighterBagContent, buy, nullptr, TipOption::KeepPlace);
    }
}

void IntoFeatureBtn::OnCreate() {
    AddClick(gameObject, {this, &IntoFeatureBtn::OnClicked});
}

void IntoFeatureBtn::OnClicked(GameObject*) {
    MainCityManager::Instance()->Open(target);
    ClickListener::Of(gameObject)->clicks.Remove({this, &IntoFeatureBtn::OnClicked});
}
