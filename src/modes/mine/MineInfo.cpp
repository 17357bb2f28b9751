#include "modes/mine/MineInfo.h"

#include <utility>

#include "config/ConfigManager.h"
#include "config/modes/MineConfig.h"

void MineInfo::UpdateBaseInfo(int pid, int typeId, int position, MineOwnerType oType, const std::string& nick, int oLv,
                              std::vector<RewardItemInfo> eReward) {
    id = pid;
    config = ConfigManager::mineConfig.GetConfigByID(typeId);
    positionIndex = position;
    UpdateOwnerType(oType, nick, oLv);
    extraReward = std::move(eReward);
}

void MineInfo::UpdateOwnerType(MineOwnerType oType, const std::string& nick, int oLv) {
    ownerType = oType;
    ownerNick = oType == MineOwnerType::Self ? "我的矿产" : oType == MineOwnerType::Enemy ? nick : "";
    ownerLv = oLv;
}
