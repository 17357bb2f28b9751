#pragma once
#include "config/fighters/FighterAttrMap.h"

// A slot of the formation with its bonus and its hero.
struct ZhenFaSlotInfo {
    int Index = 0;  // slot number in the formation, starting at 1
    int CurStage = 0;
    int RequireFighterTypeId = 0;  // hero type that the slot is meant for, or 0
    bool Empty = false;
    int CurFighterId = 0;
    int CurFighterTypeId = 0;
    int AddAttrNum = 0;
    FighterAttrEnum AddAttrType{};
};
