/*
 * Turns the balances reported after an exchange into the amounts spent and gained, then makes them
 * the current ones.
 */
#include "city/gold/GoldExchangeViewModel.h"

#include "app/EventManager.h"
#include "platform/base/Numbers.h"
#include "player/UserInfo.h"

std::shared_ptr<GoldExchangeViewModel> GoldExchangeViewModel::ApplyExchange(int curDiamond, int curGold, bool isCrit,
                                                                            int critTimes) {
    auto exchange = std::make_shared<GoldExchangeViewModel>();
    // Must run before the setters below overwrite the old balances: 500 diamonds before and 480
    // now give a cost of 20.
    exchange->costDiamond = Truncate(static_cast<double>(UserInfo::diamondNum()) - curDiamond);
    exchange->getGold = Truncate(static_cast<double>(curGold) - UserInfo::goldNum());
    exchange->isCrit = isCrit;
    if (isCrit) exchange->critTimes = critTimes;
    UserInfo::SetDiamondNum(curDiamond);
    UserInfo::SetGoldNum(curGold);
    if (isCrit) EventManager::DispatchSimpleEvent(CustomEventType::GoldExchangeCrit, exchange);
    return exchange;
}
