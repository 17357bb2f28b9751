#pragma once
#include <deque>
#include <memory>
#include <vector>

#include "battle/BattleStrategy.h"
#include "battle/FighterBattleAttribute.h"
#include "config/battle/BattleConfig.h"
#include "platform/base/OrderedMap.h"

using FighterAttributeList = std::vector<std::shared_ptr<FighterBattleAttribute>>;

// Possible drops of a battle.
struct BattleDropInfo {
    int dropGoldNum = 0;
    int dropDiamondNum = 0;
    OrderedMap<int, int> dropItemList;  // counts by item id
};

// The set-up of a battle as sent by the server. Its fighters are templates, which the battle clones.
struct BattleInfo : BattleDropInfo {
    explicit BattleInfo(BattleMode mode) : battleMode(mode) {}
    virtual ~BattleInfo() = default;

    FighterAttributeList allUserFighterList;
    BattleMode battleMode;
    int battleTime = 0;  // time limit of each stage in seconds
    std::shared_ptr<BattleStrategy> userStrategy;
    std::shared_ptr<FighterBattleAttribute> UserZhenFaAttribute;  // formation bonus for the player's fighters
    OrderedMap<int, int> AllActiveJiBan;                          // keys: ids of the active bonds between heroes
};

enum class VictoryCondition { Kill_AllEnemy = 0, Kill_EnemyLord = 1 };

struct NormalModeStageInfo {
    int typeId = 0;
    FighterAttributeList allEnemyList;     // the enemy lord comes first, if the stage has one
    FighterAttributeList ambushEnemyList;  // empty if the stage has no ambush
    VictoryCondition stageWinCondition = VictoryCondition::Kill_AllEnemy;

    const std::vector<int>& GetStageDialogue() const;  // empty if the stage has no dialogue
};

// The set-up of a battle with stages.
struct NormalModeBattleInfo : BattleInfo {
    NormalModeBattleInfo() : BattleInfo(BattleMode::Normal) {}

    std::deque<std::shared_ptr<NormalModeStageInfo>> stageQueue;
};
