#pragma once
#include <memory>

// What one exchange of diamonds for gold has changed.
struct GoldExchangeViewModel {
    int costDiamond = 0;
    int getGold = 0;
    int critTimes = 0;  // so many times the gold; 0 without luck
    bool isCrit = false;

    // Books the new balances. What was paid and gained shows beside the old ones.
    static std::shared_ptr<GoldExchangeViewModel> Take(int curDiamond, int curGold, bool isCrit, int critTimes);
};
