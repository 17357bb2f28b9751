// Messages 1611 and 1612: gold exchange.
#include "city/gold/GoldExchangeViewModel.h"
#include "net/GameAction.h"

// Asks for the terms of a gold exchange and carries one out. Both replies begin with the same four
// terms, read by the base; the exchange reply then adds the new balances and the data of a
// critical result.
class ExchangeAction : public GameAction {
protected:
    void ReadExchangeTerms() {  // reads the price of the next exchange and the gold that it gives
        ReadInt("todayLeftCnt");
        ReadInt("todayMaxCnt");
        ReadInt("needDiamond");
        ReadInt("getGold");
    }
};

class Action1611 : public ExchangeAction {
    void DecodePackage() override { ReadExchangeTerms(); }
};
static const Registered<Action1611> goldExchangeInfo(ActionType::GoldExchangeInfo);

class Action1612 : public ExchangeAction {
    void DecodePackage() override {
        ReadExchangeTerms();
        ReadInt("curDiamond");
        ReadInt("curGold");
        // The count is in the packet only if the flag is set, so Apply tests the flag and passes 0
        // otherwise.
        if (ReadByteFlag("isCrit")) ReadInt("critCnt");
    }
    void Apply() override {
        const ActionResult& result = *actionResult;
        const bool isCrit = result.Bool("isCrit");
        // Keeps the outcome in the result under "exchange" for whoever handles the finished
        // action.
        actionResult->Set("exchange",
                          GoldExchangeViewModel::ApplyExchange(result.Int("curDiamond"), result.Int("curGold"), isCrit,
                                                               isCrit ? result.Int("critCnt") : 0));
    }
};
static const Registered<Action1612> goldExchangeStart(ActionType::GoldExchangeStart, Command);
