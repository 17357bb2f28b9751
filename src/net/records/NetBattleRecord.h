#pragma once
#include "config/battle/BattleConfig.h"

// How far the player has come on one of the roads through the chapters.
struct NetBattleProgress {
    BattleType type{};
    int curChpaterId = 0;
    int curBattleIndex = 0;
};

// What the player has done in one battle, and how often it can be fought today.
struct NetBattleRecord {
    int typeId = 0;
    int star = 0;
    int leftCnt = 0;
    int TodayLeftBuyCnt = 0;
    int TodayNextBuyDiamondCnt = 0;
};
