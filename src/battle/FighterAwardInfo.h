#pragma once

// The experience that a hero or the lord has gained in a battle.
struct FighterAwardInfo {
    int curLV = 0;
    int gainExp = 0;
    int curExp = 0;             // experience points within the current level
    int levelBeforeBattle = 0;  // level before the battle; set when the award is applied to the player's state
    int expBeforeBattle = 0;
};
