#pragma once

// What one exchange of diamonds for gold has changed.
struct GoldExchangeViewModel {
    int costDiamond = 0;
    int getGold = 0;
    int critTimes = 0;  // so many times the gold; 0 without luck
    bool isCrit = false;
};
