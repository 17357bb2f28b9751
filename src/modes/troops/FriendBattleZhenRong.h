#pragma once
#include <memory>

#include "platform/base/OrderedMap.h"

class ZhenRongInfo;
struct NetZhenRongInfo;

// The player's lineups for battles of three troops.
class FriendBattleZhenRong {
public:
    static constexpr int MinTroopIndex = 1;
    static constexpr int MaxTroopIndex = 3;

    // Takes one troop from the server; other indexes are passed over.
    void ChangeFromNet(int troopIndex, const NetZhenRongInfo& netInfo);

    const OrderedMap<int, std::shared_ptr<ZhenRongInfo>>& TroopMap() const { return _zhenRongInfo; }

private:
    OrderedMap<int, std::shared_ptr<ZhenRongInfo>> _zhenRongInfo;
};
