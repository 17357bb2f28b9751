#pragma once

// What the next exchange of diamonds costs and brings.
struct GoldExchangeInfo {
    int needDiamond = 0;
    int getGold = 0;
    int todayLeftCnt = 0;
    int todayMaxCnt = 0;

    bool EnoughCnt() const { return todayLeftCnt > 0; }
};
