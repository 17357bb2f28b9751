#pragma once
#include <string>
#include <vector>

#include "city/tasks/RewardItemInfo.h"
#include "net/records/NetMineDetail.h"
#include "platform/base/Tracked.h"

struct MineConfig;

// One mine on a page of a city.
class MineInfo : public Tracked {
public:
    void UpdateBaseInfo(int pid, int typeId, int position, MineOwnerType oType, const std::string& nick, int oLv,
                        std::vector<RewardItemInfo> eReward);
    void UpdateOwnerType(MineOwnerType oType, const std::string& nick, int oLv);

    int id = 0;
    const MineConfig* config = nullptr;
    int positionIndex = 0;  // on its page, from 1
    MineOwnerType ownerType = MineOwnerType::Empty;
    std::string ownerNick;
    int ownerLv = 0;
    std::vector<RewardItemInfo> extraReward;
};
