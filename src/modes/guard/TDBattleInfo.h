#pragma once
#include "battle/BattleInfo.h"

// The set-up of a guard battle. Its waves are in the tables.
struct TDBattleInfo : BattleInfo {
    TDBattleInfo() : BattleInfo(BattleMode::TowerDefence) {}

    int typeId = 0;
};
