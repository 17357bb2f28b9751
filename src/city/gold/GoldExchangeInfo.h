#pragma once

// Price and amount of the next gold exchange.
struct GoldExchangeInfo {
    int needDiamond = 0;
    int getGold = 0;
    int todayLeftCnt = 0;
    int todayMaxCnt = 0;

    bool EnoughCnt() const { return todayLeftCnt > 0; }
};
