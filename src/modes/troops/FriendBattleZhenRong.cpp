#include "modes/troops/FriendBattleZhenRong.h"

#include "player/ZhenRongInfo.h"

void FriendBattleZhenRong::ChangeFromNet(int troopIndex, const NetZhenRongInfo& netInfo) {
    if (troopIndex < MinTroopIndex || troopIndex > MaxTroopIndex) return;
    auto& troop = _zhenRongInfo[troopIndex];
    if (!troop) troop = std::make_shared<ZhenRongInfo>();
    troop->UpdateFromNet(netInfo);
}
