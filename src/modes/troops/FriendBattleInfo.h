#pragma once
#include <deque>
#include <string>

#include "modes/arena/ArenaBattleInfo.h"
#include "net/records/NetFighterInfo.h"

// A battle between up to three lineups per side, which fight one after the other.
struct FriendBattleInfo {
    enum class BattleTypes { Slave = 1, Rescue = 2, FightBack = 3, QunXiongFight = 4 };

    BattleTypes CurBattleType{};
    int TargetUserId = 0;
    std::string TargetName;
    std::deque<std::shared_ptr<ArenaBattleInfo>> BattleQueue;
    std::shared_ptr<FighterBattleAttribute> UserZhenFaAttribute;  // formation bonus, which applies to all fights
    std::shared_ptr<FighterBattleAttribute> EnemyZhenFaAttribute;
};

struct FriendTargetTroop {
    int TroopIndex = 0;
    int BeastId = 0;
    std::vector<NetFighterBriefInfo> ShangzhenPlayerList;
};

// The opponent's troops, shown before the battle.
struct FriendTargetZhenRong {
    OrderedMap<int, FriendTargetTroop> TroopInfo;  // by troop index
};
