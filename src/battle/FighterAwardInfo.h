#pragma once

// What a hero or the lord learned in a battle.
struct FighterAwardInfo {
    int curLV = 0;
    int gainExp = 0;
    int curExp = 0;  // within the level
    int oldLV = 0;   // before; known once the award is in the player's state
    int oldExp = 0;
};
