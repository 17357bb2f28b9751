#pragma once
#include <deque>
#include <memory>
#include <vector>

#include "battle/BattleStrategy.h"
#include "battle/FighterBattleAttribute.h"
#include "config/battle/BattleConfig.h"
#include "platform/base/OrderedMap.h"

using FighterAttributeList = std::vector<std::shared_ptr<FighterBattleAttribute>>;

// What a battle can drop.
struct BattleDropInfo {
    int dropGoldNum = 0;
    int dropDiamondNum = 0;
    OrderedMap<int, int> dropItemList;  // items and their counts
};

// The set-up of one battle as the server sends it. Its fighters are templates: a battle clones them.
struct BattleInfo : BattleDropInfo {
    explicit BattleInfo(BattleMode mode) : battleMode(mode) {}
    virtual ~BattleInfo() = default;

    FighterAttributeList allUserFighterList;
    BattleMode battleMode;
    int battleTime = 0;  // seconds for each stage
    std::shared_ptr<BattleStrategy> userStrategy;
    std::shared_ptr<FighterBattleAttribute> UserZhenFaAttribute;  // added to every fighter of the player
    OrderedMap<int, int> AllActiveJiBan;                          // the active bonds, each under its own id
};

enum class VictoryCondition { Kill_AllEnemy = 0, Kill_EnemyLord = 1 };

struct NormalModeStageInfo {
    int typeId = 0;
    FighterAttributeList allEnemyList;     // a lord comes first
    FighterAttributeList ambushEnemyList;  // empty when the stage has no ambush
    VictoryCondition stageWinCondition = VictoryCondition::Kill_AllEnemy;

    const std::vector<int>& GetStageDialogue() const;  // empty when nobody speaks
};

// A battle that is fought stage by stage.
struct NormalModeBattleInfo : BattleInfo {
    NormalModeBattleInfo() : BattleInfo(BattleMode::Normal) {}

    std::deque<std::shared_ptr<NormalModeStageInfo>> stageQueue;
};
