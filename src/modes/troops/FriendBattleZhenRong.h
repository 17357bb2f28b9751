#pragma once
#include <memory>

#include "platform/base/OrderedMap.h"
#include "platform/base/Tracked.h"

class BattleStrategy;
class ZhenRongInfo;
struct NetZhenRongInfo;

// The player's three lineups and their cast plans (the order of automatic casting). Friend battles and the league have
// a separate instance each.
class FriendBattleZhenRong {
public:
    static constexpr int MinTroopIndex = 1;
    static constexpr int MaxTroopIndex = 3;

    using Troop = std::shared_ptr<ZhenRongInfo>;
    using Strategy = std::shared_ptr<BattleStrategy>;
    // Saves a troop's cast plan (the order of automatic casting), then calls the given handler.
    using SaveStrategy = Handler<int, const Strategy&, const Handler<>&>;

    // Ignores an invalid troop index.
    void ChangeZhenRongInfo(int index, Troop troopInfo);
    void ChangeFromNet(int troopIndex, const NetZhenRongInfo& netInfo);
    Troop GetTroopZhenRong(int index) const;  // null if there is no such troop

    void ChangeStrategy(int troopIndex, Strategy strategy);
    Strategy GetStrategy(int troopIndex) const;  // null if there is no plan
    void ClearStrategies() { _strategyMap.Clear(); }

    // Removes heroes who have moved to the formation (heroes there strengthen the lineup instead of fighting), and
    // updates the growth stages of the beasts.
    void RefreshTroopHeroes();

    // Swaps two troops with their cast plans.
    void ChangeTroopIndex(int sourse, int dest);

    // Copies the order of the troops and their cast plans; the troops themselves are shared with the copy.
    std::shared_ptr<FriendBattleZhenRong> Clone() const;

    const OrderedMap<int, Troop>& TroopMap() const { return _zhenRongInfo; }
    const OrderedMap<int, Strategy>& StrateMap() const { return _strategyMap; }

private:
    OrderedMap<int, Troop> _zhenRongInfo;
    OrderedMap<int, Strategy> _strategyMap;
};
