/*
 * Holds the decoded rewards of a battle and of a task, where the gain fields are the amounts
 * received and the cur fields the totals afterwards.
 */
#pragma once
#include <optional>
#include <vector>

#include "battle/FighterAwardInfo.h"
#include "net/records/NetChangeItemInfo.h"
#include "net/records/NetStrengInfo.h"
#include "platform/base/OrderedMap.h"

struct NetBattleAward {
    int gainGold = 0;
    int curGold = 0;
    int gainDiamond = 0;
    int curDiamond = 0;
    // Can be empty, so check it before use.
    std::optional<FighterAwardInfo> lordAward;
    OrderedMap<int, FighterAwardInfo> fighterAwardMap;  // experience of the heroes, by hero type id
    std::vector<NetChangeItemInfo> itemAward;
    // Needed because updateStrength can't be empty: its default zeros would look like real values.
    bool isUpdateStrength = false;
    NetStrengInfo updateStrength;
};

struct NetTaskRewardInfo {
    int gainGold = 0;
    int curGold = 0;
    int gainDimaond = 0;
    int curDiamond = 0;
    int gainStength = 0;
    int gainLordExp = 0;
    int curLordExp = 0;
    int curLordLv = 0;
    std::vector<NetChangeItemInfo> rewardItemList;
    NetStrengInfo updateStrengthInfo;
};
