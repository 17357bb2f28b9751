#pragma once
#include "player/FighterAttrMap.h"

// A slot of the formation: its bonus and the hero who stands in it.
struct ZhenFaSlotInfo {
    int Index = 0;  // from 1 up
    int CurStage = 0;
    int RequireFighterTypeId = 0;  // the hero for whom the slot is meant
    bool Empty = false;
    int CurFighterId = 0;
    int CurFighterTypeId = 0;
    int AddAttrNum = 0;
    FighterAttrEnum AddAttrType{};
};
