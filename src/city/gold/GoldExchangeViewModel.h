#pragma once
#include <memory>

// The result of one gold exchange.
struct GoldExchangeViewModel {
    int costDiamond = 0;
    int getGold = 0;
    int critTimes = 0;  // multiplier of a lucky exchange; 0 for a normal one
    bool isCrit = false;

    // Stores the new balances and returns the differences to the old ones.
    static std::shared_ptr<GoldExchangeViewModel> ApplyExchange(int curDiamond, int curGold, bool isCrit,
                                                                int critTimes);
};
