#pragma once

#include "player/FighterInfo.h"

// The public data of another player's hero.
struct NetFighterBriefInfo {
    int typeId = 0;
    int curLv = 0;
    int curStar = 0;
    FighterStage curStage = FighterStage::White;
};

// The complete data of one of the player's heroes.
struct NetFighterInfo {
    int typeId = 0;
    int id = 0;
    int curLv = 0;
    int curExp = 0;
    int star = 0;
    int stage = 0;
    EquipSlotMap curEquipMap;
    SkillMap skillMap;
};
