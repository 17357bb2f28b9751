// Cast plans: 1220 to 1227.
#include "modes/arena/ArenaInfo.h"
#include "modes/troops/FriendBattleZhenRong.h"
#include "net/ActionGeneralTranslate.h"
#include "net/GameAction.h"
#include "net/records/StandardStatus.h"
#include "platform/base/Format.h"
#include "player/UserInfo.h"
#include "social/friends/FriendManager.h"

using namespace ActionGeneralTranslate;

static OrderedMap<int, std::shared_ptr<BattleStrategy>> DecodeTroopStrategies(NetReader& reader) {
    OrderedMap<int, std::shared_ptr<BattleStrategy>> strategies;
    reader.Items([&] {
        const int troopIndex = reader.getInt();
        strategies.Set(troopIndex, DecodeUserBattleStrategy(reader));
    });
    return strategies;
}

static void WriteStrategyInPacket(const BattleStrategy* strategy) {
    if (!strategy) return;
    std::vector<const AutoCastSkillInfo*> casts;
    for (const auto& cast : strategy->CastList()) {
        if (cast->Available()) casts.push_back(cast.get());
    }
    NetWriter::writeInt32("skCnt", static_cast<int>(casts.size()));
    for (size_t i = 0; i < casts.size(); ++i) {
        NetWriter::writeInt32(Format("skPt{0}", i), casts[i]->Priority);
        NetWriter::writeInt32(Format("skFid{0}", i), casts[i]->FighterId);
    }
}

class StrategyAction : public GameAction {
protected:
    void SendStrategy() { WriteStrategyInPacket(param->Record<BattleStrategy>("strategy").get()); }
};

// Fetches one plan.
class GetStrategyAction : public GameAction {
    void DecodePackage() override { Keep("strategy", DecodeUserBattleStrategy(*reader)); }
};

class Action1220 : public GetStrategyAction {  // of the arena
    void SendParameter() override {
        SendShort("sType");
        type = static_cast<StrategyTypes>(param->Short("sType"));
    }
    void Apply() override {
        ArenaInfo& arena = *UserInfo::arenaInfo;
        (type == StrategyTypes::ArenaDefence ? arena.DefenceStrategy : arena.AttackStrategy) =
            actionResult->Record<BattleStrategy>("strategy");
    }
    StrategyTypes type{};
};
static const Registered<Action1220> action1220(ActionType::GetArenaStrategy);

class Action1221 : public StrategyAction {
    void SendParameter() override {
        SendShort("sType");
        SendStrategy();
    }
    void DecodePackage() override { ReadInt("status"); }
};
static const Registered<Action1221> action1221(ActionType::SaveArenaStrategy);

// Of the friends' three troops, once they were fetched.
static void TakeFriendPlan(StrategyTypes type, int troop, const std::shared_ptr<BattleStrategy>& plan) {
    const FriendManager::Lineup& troops = UserInfo::friendManager->battleZhenRong;
    if (type == StrategyTypes::FriendDefence && troops) troops->ChangeStrategy(troop, plan);
}

class Action1222 : public GameAction {  // of three troops, in the league or among friends
    void SendParameter() override {
        SendShort("sType");
        type = static_cast<StrategyTypes>(param->Short("sType"));
    }
    void DecodePackage() override { Keep("strategyMap", DecodeTroopStrategies(*reader)); }
    void Apply() override {
        using Plans = OrderedMap<int, std::shared_ptr<BattleStrategy>>;
        for (const auto& [troop, plan] : actionResult->Get<Plans>("strategyMap")) TakeFriendPlan(type, troop, plan);
    }
    StrategyTypes type{};
};
static const Registered<Action1222> action1222(ActionType::GetTroopStrategy);

class Action1223 : public StrategyAction {
    void SendParameter() override {
        SendShort("sType");
        SendInt("troopIndex");
        SendStrategy();
        type = static_cast<StrategyTypes>(param->Short("sType"));
        troop = param->Int("troopIndex");
        plan = param->Record<BattleStrategy>("strategy");
    }
    void DecodePackage() override { ReadIntAs<StandardStatus>("status"); }
    void Apply() override {
        if (actionResult->Get<StandardStatus>("status") == StandardStatus::Success) TakeFriendPlan(type, troop, plan);
    }
    StrategyTypes type{};
    int troop = 0;
    std::shared_ptr<BattleStrategy> plan;
};
static const Registered<Action1223> action1223(ActionType::SaveTroopStrategy);

class Action1224 : public GetStrategyAction {};  // for attacks on mines
static const Registered<Action1224> action1224(ActionType::GetMineAttackStrategy);

class Action1225 : public StrategyAction {
    void SendParameter() override { SendStrategy(); }
    void DecodePackage() override { ReadInt("status"); }
};
static const Registered<Action1225> action1225(ActionType::SaveMineAttackStrategy);

class Action1226 : public GetStrategyAction {  // for the defence of one mine
    void SendParameter() override { SendInt("mineId"); }
};
static const Registered<Action1226> action1226(ActionType::GetMineDefenceStrategy);

class Action1227 : public StrategyAction {
    void SendParameter() override {
        SendInt("mineId");
        SendStrategy();
    }
    void DecodePackage() override { ReadInt("status"); }
};
static const Registered<Action1227> action1227(ActionType::SaveMineDefenceStrategy);
