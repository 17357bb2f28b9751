#include "city/signin/SighInManager.h"

#include "app/EventManager.h"
#include "config/ConfigManager.h"
#include "config/economy/SighInConfig.h"
#include "net/Net.h"
#include "net/records/NetChangeItemInfo.h"
#include "player/UserInfo.h"

void SighInManager::InitInfo(bool todaySighed, int monthSignCnt, int nextBagIndex) {
    isTodaySighed = todaySighed;
    monthSighTotal = monthSignCnt;
    nextGiftBagIndex = nextBagIndex;
}

void SighInManager::Init() {
    constexpr int DaysOfMonth = 31;
    itemConfigList.clear();
    for (int day = 1; day <= DaysOfMonth; ++day) {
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

void SighInManager::TakeDetail(const ActionResult& result) {
    if (result.Int("status") != 0) return;
    InitInfo(result.Bool("isTodaySighed"), result.Int("monthSighTotal"), result.Int("nextGiftBagIndex"));
    DispatchEvent(NewInfo);
    EventManager::DispatchSimpleEvent(CustomEventType::SighNotifyNumChange);
}

void SighInManager::TakeSighIn(const ActionResult& result) {
    if (result.Int("status") != 0) {
        DispatchEvent(SighInFail);
        return;
    }
    isTodaySighed = true;
    monthSighTotal = result.Int("monthSighTotal");
    TakeAwards(result, SighInSuccess);
}

void SighInManager::TakeGiftBag(const ActionResult& result) {
    if (result.Int("status") != 0) {
        DispatchEvent(GetGiftBagFail);
        return;
    }
    nextGiftBagIndex = result.Int("nextGiftBagIndex");
    TakeAwards(result, GetGiftBagSuccess);
}

void SighInManager::TakeAwards(const ActionResult& result, const char* eventName) {
    std::vector<NetChangeItemInfo> awards;
    const int awardNum = result.Int("awardNum");
    for (const ActionResult& award : result.List("awardList")) {
        if (static_cast<int>(awards.size()) >= awardNum) break;
        awards.push_back({award.Int("typeId"), award.Int("changeNum"), award.Int("curNum")});
    }
    UserInfo::ProcessNetChangeItems(awards);
    DispatchEvent(eventName, awards);
    EventManager::DispatchSimpleEvent(CustomEventType::SighNotifyNumChange);
}

bool SighInManager::AnyGiftBagCanGet() const {
    const auto* giftBag = ConfigManager::sighInGiftConfig.GetConfigByID(nextGiftBagIndex);
    return anyNewGiftBag() && giftBag && monthSighTotal >= giftBag->needSignCnt;
}

int SighInManager::GetNotifyNum() const {
    return !isTodaySighed + AnyGiftBagCanGet();
}
