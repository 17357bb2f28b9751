// Gold for diamonds: 1611, 1612.
#include "app/EventManager.h"
#include "city/gold/GoldExchangeViewModel.h"
#include "net/GameAction.h"
#include "platform/base/Numbers.h"
#include "player/UserInfo.h"

class ExchangeAction : public GameAction {
protected:
    void Terms() {  // of the next one
        ReadInt("todayLeftCnt");
        ReadInt("todayMaxCnt");
        ReadInt("needDiamond");
        ReadInt("getGold");
    }
};

class Action1611 : public ExchangeAction {
    void DecodePackage() override { Terms(); }
};
static const Registered<Action1611> action1611(ActionType::GoldExchangeInfo);

class Action1612 : public ExchangeAction {
    void DecodePackage() override {
        Terms();
        ReadInt("curDiamond");
        ReadInt("curGold");
        if (ReadByteFlag("isCrit")) ReadInt("critCnt");
    }
    // The reply has only the new balances: what was paid and gained shows beside the old ones.
    void Apply() override {
        const int diamonds = actionResult->Int("curDiamond"), gold = actionResult->Int("curGold");
        auto exchange = std::make_shared<GoldExchangeViewModel>();
        exchange->costDiamond = Truncate(static_cast<double>(UserInfo::diamondNum()) - diamonds);
        exchange->getGold = Truncate(static_cast<double>(gold) - UserInfo::goldNum());
        exchange->isCrit = actionResult->Bool("isCrit");
        if (exchange->isCrit) exchange->critTimes = actionResult->Int("critCnt");
        UserInfo::SetDiamondNum(diamonds);
        UserInfo::SetGoldNum(gold);
        actionResult->Set("exchange", exchange);
        if (exchange->isCrit) EventManager::DispatchSimpleEvent(CustomEventType::GoldExchangeCrit, exchange);
    }
};
static const Registered<Action1612> action1612(ActionType::GoldExchangeStart, Deed);
