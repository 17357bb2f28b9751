#pragma once
#include <string>
#include <vector>

#include "city/tasks/RewardItemInfo.h"
#include "net/records/NetItemInfo.h"

enum class MineOwnerType { Empty = 0, Enemy = 1, Self = 2 };

// A city of the mine world.
struct NetMineCity {
    int id = 0;
    int typeId = 0;
    int totalPage = 0;
};

// A mine and its owner; all times are in seconds.
struct NetMineDetail {
    MineOwnerType ownerType = MineOwnerType::Empty;
    std::string ownerNick;
    int ownerLv = 0;
    std::vector<RewardItemInfo> extraReward;
    int occupyTime = 0;
    int leftTime = 0;
    int occupyProtectTime = 0;
    int robProtectTime = 0;
    bool canRob = false;
    NetItemInfo robItemInfo;

    void Clear();  // resets all fields except ownerType and the loot
};
