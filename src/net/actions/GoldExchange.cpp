// Gold for diamonds: 1611, 1612.
#include "net/GameAction.h"

class Action1611 : public GameAction {  // gold for diamonds
    void DecodePackage() override {
        ReadInt("todayLeftCnt");
        ReadInt("todayMaxCnt");
        ReadInt("needDiamond");
        ReadInt("getGold");
    }
};
static const Registered<Action1611> action1611(ActionType::GoldExchangeInfo);

class Action1612 : public GameAction {
    void DecodePackage() override {
        ReadInt("todayLeftCnt");
        ReadInt("todayMaxCnt");
        ReadInt("needDiamond");
        ReadInt("getGold");
        ReadInt("curDiamond");
        ReadInt("curGold");
        if (ReadByteFlag("isCrit")) ReadInt("critCnt");
    }
};
static const Registered<Action1612> action1612(ActionType::GoldExchangeStart);
