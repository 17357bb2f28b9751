// Messages 1222 and 1223: cast plans (the order of automatic casting) for the three troops of the league and of friend
// battles.
#include "modes/league/QunXiongManager.h"
#include "net/actions/CastPlanActions.h"
#include "player/UserInfo.h"
#include "social/friends/FriendManager.h"

using TroopPlans = OrderedMap<int, std::shared_ptr<BattleStrategy>>;

static TroopPlans DecodeTroopStrategies(NetReader& reader) {
    TroopPlans plans;
    reader.Items([&] {
        const int troopIndex = reader.getInt();
        plans.Set(troopIndex, ActionGeneralTranslate::DecodeUserBattleStrategy(reader));
    });
    return plans;
}

// Stores the cast plan (order of automatic casting) of a troop. Does nothing if the troops haven't been loaded yet.
static void ApplyCastPlan(StrategyTypes type, int troop, const std::shared_ptr<BattleStrategy>& plan) {
    const OwnTroops& troops =
        type == StrategyTypes::FriendDefence ? UserInfo::friendManager->troops : UserInfo::QunXiongManager->troops;
    if (troops.battleZhenRong) troops.battleZhenRong->ChangeStrategy(troop, plan);
}

class Action1222 : public GameAction {
    void SendParameter() override { SendShort("sType"); }
    void DecodePackage() override { StoreValue("strategyMap", DecodeTroopStrategies(*reader)); }
    void Apply() override {
        const auto type = static_cast<StrategyTypes>(param.Short("sType"));
        for (const auto& [troop, plan] : actionResult->Get<TroopPlans>("strategyMap")) ApplyCastPlan(type, troop, plan);
    }
};
static const Registered<Action1222> getTroopStrategy(ActionType::GetTroopStrategy);

class Action1223 : public SaveStrategyAction {
    void SendParameter() override {
        SendShort("sType");
        SendInt("troopIndex");
        SendStrategy();
    }
    void Apply() override {
        const auto type = static_cast<StrategyTypes>(param.Short("sType"));
        if (IsSaved()) ApplyCastPlan(type, param.Int("troopIndex"), strategy());
    }
};
static const Registered<Action1223> saveTroopStrategy(ActionType::SaveTroopStrategy);
