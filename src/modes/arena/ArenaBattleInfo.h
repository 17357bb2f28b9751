#pragma once
#include <string>

#include "battle/BattleInfo.h"

// The set-up of a battle between two lineups. The lord is the first fighter on each side.
struct ArenaBattleInfo {
    std::string enemyNickName;
    FighterAttributeList userFighterAtrrList;
    FighterAttributeList enemyFighterAttrList;
    std::shared_ptr<BattleStrategy> enemyStrategy;
    std::shared_ptr<BattleStrategy> userStrategy;
    std::shared_ptr<FighterBattleAttribute> UserZhenFaAttribute;  // formation bonus for the whole player side
    OrderedMap<int, int> UserAllActiveJiBan;                      // ids of the active bonds, as keys and as values
    std::shared_ptr<FighterBattleAttribute> EnemyZhenFaAttribute;
    OrderedMap<int, int> EnemyAllActiveJiBan;
};

// A new personal best in the arena.
struct ArenaRankUpInfo {
    std::string fromName;    // name of the player who has reached a new best rank
    std::string targetName;  // the beaten opponent's name
    int newRank = 0;
    int oldMaxRank = 0;
};
