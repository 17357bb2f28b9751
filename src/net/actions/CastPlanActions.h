#pragma once
#include "battle/BattleStrategy.h"
#include "net/ActionGeneralTranslate.h"
#include "net/GameAction.h"
#include "net/records/StandardStatus.h"

// Base for messages that get a cast plan: the order in which heroes cast their skills automatically.
class GetStrategyAction : public GameAction {
    void DecodePackage() override { StoreValue("strategy", ActionGeneralTranslate::DecodeUserBattleStrategy(*reader)); }
};

// Base for messages that save a cast plan: the order in which heroes cast their skills automatically.
class SaveStrategyAction : public GameAction {
protected:
    void SendStrategy() { ActionGeneralTranslate::WriteStrategyInPacket(strategy().get()); }
    void DecodePackage() override { ReadInt("status"); }
    bool IsSaved() const { return actionResult->Get<StandardStatus>("status") == StandardStatus::Success; }
    std::shared_ptr<BattleStrategy> strategy() const { return param.Record<BattleStrategy>("strategy"); }
};
