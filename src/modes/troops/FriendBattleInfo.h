#pragma once
#include <deque>
#include <string>

#include "modes/arena/ArenaBattleInfo.h"
#include "net/records/NetFighterInfo.h"

// A battle of up to three lineups a side, fought one after another.
struct FriendBattleInfo {
    enum class BattleTypes { Slave = 1, Rescue = 2, FightBack = 3, QunXiongFight = 4 };

    BattleTypes CurBattleType{};
    int TargetUserId = 0;
    std::string TargetName;
    std::deque<std::shared_ptr<ArenaBattleInfo>> BattleQueue;
    std::shared_ptr<FighterBattleAttribute> UserZhenFaAttribute;  // shared by all fights
    std::shared_ptr<FighterBattleAttribute> EnemyZhenFaAttribute;
};

struct FriendTargetTroop {
    int TroopIndex = 0;
    int BeastId = 0;
    std::vector<NetFighterBriefInfo> ShangzhenPlayerList;
};

// The opponent's troops, looked at before the battle.
struct FriendTargetZhenRong {
    OrderedMap<int, FriendTargetTroop> TroopInfo;  // by troop index
};
