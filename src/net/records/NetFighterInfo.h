#pragma once

#include "player/FighterInfo.h"

// A hero as another player sees it.
struct NetFighterBriefInfo {
    int typeId = 0;
    int curLv = 0;
    int curStar = 0;
    FighterStage curStage = FighterStage::White;
};

// A hero of the player, whole.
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
