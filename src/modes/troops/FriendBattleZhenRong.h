#pragma once
#include <memory>

#include "platform/base/OrderedMap.h"
#include "platform/base/Tracked.h"

class BattleStrategy;
class ZhenRongInfo;
struct NetZhenRongInfo;

// The player's lineups for battles of three troops, and the order in which each troop casts. The friends and the league
// keep one each.
class FriendBattleZhenRong {
public:
    static constexpr int MinTroopIndex = 1;
    static constexpr int MaxTroopIndex = 3;

    using Troop = std::shared_ptr<ZhenRongInfo>;
    using Strategy = std::shared_ptr<BattleStrategy>;
    // Saves a troop's cast plan, and then calls what it is given.
    using SaveStrategy = Handler<int, const Strategy&, const Handler<>&>;

    // Other indexes than those of troops are passed over.
    void ChangeZhenRongInfo(int index, Troop troopInfo);
    void ChangeFromNet(int troopIndex, const NetZhenRongInfo& netInfo);
    Troop GetTroopZhenRong(int index) const;  // none where there is no such troop

    void ChangeStrategy(int troopIndex, Strategy strategy);
    Strategy GetStrategy(int troopIndex) const;  // none where there is no plan
    void ClearStrategies() { _strategyMap.Clear(); }

    // To how things stand by now: who has joined the formation doesn't fight, and a beast may have grown.
    void BringUpToDate();

    // Two troops change places. Plans stay with their numbers.
    void ChangeTroopIndex(int sourse, int dest);

    // With an order and plans of its own; what happens within a troop is seen in both.
    std::shared_ptr<FriendBattleZhenRong> Clone() const;

    const OrderedMap<int, Troop>& TroopMap() const { return _zhenRongInfo; }
    const OrderedMap<int, Strategy>& StrateMap() const { return _strategyMap; }

private:
    OrderedMap<int, Troop> _zhenRongInfo;
    OrderedMap<int, Strategy> _strategyMap;
};
