// Cast plans: 1220 to 1227. The formation: 1260 to 1263.
#include "net/ActionGeneralTranslate.h"
#include "net/GameAction.h"
#include "net/records/StandardStatus.h"

using namespace ActionGeneralTranslate;

// Exchanges battle plans and the formation with the server. Each class lists the parameters its
// request sends and the fields its reply is read into, and a static Registered object ties it to
// an action type. Requests that save a plan build on StrategyAction, while those that fetch a
// single plan share the decoder in GetStrategyAction. Reply fields are read one after another from
// the same reader, so their order must match the message. No class here overrides Apply: the
// messages are only decoded, and the named values are left for other code to use.
class StrategyAction : public GameAction {
protected:
    // Takes the plan from the request's "strategy" parameter, which must hold a BattleStrategy.
    // Subclasses call this last, so any fields that say where the plan belongs come before it.
    void SendStrategy() { WriteStrategyInPacket(param->Record<BattleStrategy>("strategy").get()); }
};

// Fetches one plan.
class GetStrategyAction : public GameAction {
    void DecodePackage() override { Keep("strategy", DecodeUserBattleStrategy(*reader)); }
};

class Action1220 : public GetStrategyAction {  // of the arena
    void SendParameter() override { SendShort("sType"); }
};
static const Registered<Action1220> action1220(ActionType::GetArenaStrategy);

class Action1221 : public StrategyAction {
    void SendParameter() override {
        SendShort("sType");
        SendStrategy();
    }
    void DecodePackage() override { Int("status"); }
};
static const Registered<Action1221> action1221(ActionType::SaveArenaStrategy);

// Doesn't use GetStrategyAction, because the reply has the plans of several troops, kept as
// "strategyMap" instead of "strategy".
class Action1222 : public GameAction {  // of three troops, in the league or among friends
    void SendParameter() override { SendShort("sType"); }
    void DecodePackage() override { Keep("strategyMap", DecodeTroopStrategies(*reader)); }
};
static const Registered<Action1222> action1222(ActionType::GetTroopStrategy);

class Action1223 : public StrategyAction {
    void SendParameter() override {
        SendShort("sType");
        SendInt("troopIndex");
        SendStrategy();
    }
    // Kept as a StandardStatus, while the other messages that save a plan keep a plain int. Code
    // that handles these replies alike has to allow for both.
    void DecodePackage() override { IntAs<StandardStatus>("status"); }
};
static const Registered<Action1223> action1223(ActionType::SaveTroopStrategy);

// Adds no parameters of its own, unlike 1226, which has to name the mine.
class Action1224 : public GetStrategyAction {};  // for attacks on mines
static const Registered<Action1224> action1224(ActionType::GetMineAttackStrategy);

class Action1225 : public StrategyAction {
    void SendParameter() override { SendStrategy(); }
    void DecodePackage() override { Int("status"); }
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
    void DecodePackage() override { Int("status"); }
};
static const Registered<Action1227> action1227(ActionType::SaveMineDefenceStrategy);

class Action1260 : public GameAction {  // the formation with its slots
    void DecodePackage() override {
        Int("curLv");
        Int("curExp");
        Keep("slotList", DecodeZhenFaSlotList(*reader));
    }
};
static const Registered<Action1260> action1260(ActionType::ZhenFa_GetInfo);

class Action1261 : public GameAction {  // who stands in a slot
    void SendParameter() override {
        SendInt("slotIndex");
        SendInt("fighterId");
        SendShort("empty");
    }
    void DecodePackage() override { KeepRecord("slotInfo", DecodeZhenFaSlotInfo(*reader)); }
};
static const Registered<Action1261> action1261(ActionType::ZhenFa_ChangeFighter);

class Action1262 : public GameAction {  // another bonus for a slot
    void SendParameter() override { SendInt("slotIndex"); }
    // Only the changed slot comes back, followed by the items that the change used up.
    void DecodePackage() override {
        KeepRecord("slotInfo", DecodeZhenFaSlotInfo(*reader));
        Keep("costItems", DecodeNetChangeItemInfos(*reader));
    }
};
static const Registered<Action1262> action1262(ActionType::ZhenFa_RefreshSlot);

class Action1263 : public GameAction {  // feeds the formation
    void SendParameter() override { SendInt("upCnt"); }
    void DecodePackage() override {
        Int("curLv");
        Int("curExp");
        // The slots are in the reply only if the formation gained a level. If the flag is 0, the
        // next bytes already belong to "costItems", so reading a slot list anyway would garble the
        // rest. Code that uses the reply can't count on "slotList".
        if (ShortFlag("IsLvUp")) Keep("slotList", DecodeZhenFaSlotList(*reader));
        Keep("costItems", DecodeNetChangeItemInfos(*reader));
    }
};
static const Registered<Action1263> action1263(ActionType::ZhenFa_UpLv);
