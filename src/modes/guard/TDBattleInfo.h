#pragma once
#include "battle/BattleInfo.h"

// The set-up of a guard battle; its waves stand in the table row.
struct TDBattleInfo : BattleInfo {
    TDBattleInfo() : BattleInfo(BattleMode::TowerDefence) {}

    int typeId = 0;
};
