/*
 * Keeps the state of the monthly sign-in and exchanges it with the server. Sending a request does
 * not touch the state; it changes when a reply reaches one of the Apply methods. On success these
 * store the new values first and then raise their event, because listeners such as SighInWindow
 * read this object when they are called. A failed reply leaves the state as it was.
 */
#include "city/signin/SighInManager.h"

#include "app/EventManager.h"
#include "app/NotifyManager.h"
#include "app/texts/TextManger.h"
#include "app/ui/TipPool.h"
#include "config/ConfigManager.h"
#include "config/economy/SighInConfig.h"
#include "net/Net.h"
#include "net/records/NetChangeItemInfo.h"
#include "player/UserInfo.h"

static const RedDot signInRewards(NotifyType::CanSignToday, {CustomEventType::SighNotifyNumChange},
                                  [] { return UserInfo::sighinMgr->GetNotifyNum(); });

void SighInManager::InitInfo(bool todaySighed, int monthSignCnt, int nextBagIndex) {
    isTodaySighed = todaySighed;
    monthSighTotal = monthSignCnt;
    nextGiftBagIndex = nextBagIndex;
}

void SighInManager::Init() {
    constexpr int MaxDaysInMonth = 31;
    // The window calls Init on each data request, so the list must start empty or its rows would
    // double.
    itemConfigList.clear();
    for (int day = 1; day <= MaxDaysInMonth; ++day) {
        // A day without a config is skipped, so a place in the list need not match the day.
        if (const auto* config = ConfigManager::sighInItemConfig.GetConfigByID(day)) itemConfigList.push_back(config);
    }
}

void SighInManager::UpdateDetail() {
    Net::Send(ActionType::SignInInfo);
}

void SighInManager::SighInToday() {
    Net::Send(ActionType::SighInToday);
}

void SighInManager::GetGiftBag() {
    Net::Send(ActionType::SighInGiftBag);
}

void SighInManager::ApplySignInInfo(StandardStatus status, bool todaySighed, int monthSignCnt, int nextBagIndex) {
    if (status != StandardStatus::Success) return SimpleTip::ShowTip(TextManger::DataError);
    InitInfo(todaySighed, monthSignCnt, nextBagIndex);
    DispatchEvent(NewInfo);
    EventManager::DispatchSimpleEvent(CustomEventType::SighNotifyNumChange);
}

void SighInManager::ApplySighIn(StandardStatus status, int monthSignCnt, const std::vector<NetChangeItemInfo>& awards) {
    if (status != StandardStatus::Success) {
        DispatchEvent(SighInFail);
        return;
    }
    isTodaySighed = true;
    monthSighTotal = monthSignCnt;
    ApplyAwards(awards, SighInSuccess);
}

void SighInManager::ApplyGiftBag(StandardStatus status, int nextBagIndex,
                                 const std::vector<NetChangeItemInfo>& awards) {
    if (status != StandardStatus::Success) {
        DispatchEvent(GetGiftBagFail);
        return;
    }
    nextGiftBagIndex = nextBagIndex;
    ApplyAwards(awards, GetGiftBagSuccess);
}

void SighInManager::ApplyAwards(const std::vector<NetChangeItemInfo>& awards, const char* eventName) {
    // The awards are processed before listeners hear of them, and the notify event comes last,
    // when the state it counts is already stored.
    UserInfo::ProcessNetChangeItems(awards);
    DispatchEvent(eventName, awards);
    EventManager::DispatchSimpleEvent(CustomEventType::SighNotifyNumChange);
}

bool SighInManager::AnyGiftBagCanGet() const {
    const auto* giftBag = ConfigManager::sighInGiftConfig.GetConfigByID(nextGiftBagIndex);
    // A next bag that has no config counts as not claimable.
    return anyNewGiftBag() && giftBag && monthSighTotal >= giftBag->needSignCnt;
}

int SighInManager::GetNotifyNum() const {
    // Each bool adds 0 or 1, so the result lies between 0 and 2.
    return !isTodaySighed + AnyGiftBagCanGet();
}
