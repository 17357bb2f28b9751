#pragma once
#include "config/battle/BattleConfig.h"

// The player's progress in the normal or the elite chapters.
struct NetBattleProgress {
    BattleType type{};
    int curChpaterId = 0;
    int curBattleIndex = 0;
};

// The player's record of one battle, and the attempts left today.
struct NetBattleRecord {
    int typeId = 0;
    int star = 0;
    int leftCnt = 0;
    int TodayLeftBuyCnt = 0;
    int TodayNextBuyDiamondCnt = 0;
};
