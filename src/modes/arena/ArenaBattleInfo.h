#pragma once
#include <string>

#include "battle/BattleInfo.h"

// Both sides of a fight between two lineups; on each the lord comes first.
struct ArenaBattleInfo {
    std::string enemyNickName;
    FighterAttributeList userFighterAtrrList;
    FighterAttributeList enemyFighterAttrList;
    std::shared_ptr<BattleStrategy> enemyStrategy;
    std::shared_ptr<BattleStrategy> userStrategy;
    std::shared_ptr<FighterBattleAttribute> UserZhenFaAttribute;  // the formation's bonus for every fighter
    OrderedMap<int, int> UserAllActiveJiBan;                      // the active bonds, each under its own id
    std::shared_ptr<FighterBattleAttribute> EnemyZhenFaAttribute;
    OrderedMap<int, int> EnemyAllActiveJiBan;
};

// The player stands higher in the arena than ever before.
struct ArenaRankUpInfo {
    std::string fromName;    // the player
    std::string targetName;  // whom he has beaten
    int newRank = 0;
    int oldMaxRank = 0;
};
