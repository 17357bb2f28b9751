#pragma once
#include "battle/BattleStrategy.h"
#include "net/ActionGeneralTranslate.h"
#include "net/GameAction.h"
#include "net/records/StandardStatus.h"

// Fetches the cast plan of one lineup.
class GetStrategyAction : public GameAction {
    void DecodePackage() override { Keep("strategy", ActionGeneralTranslate::DecodeUserBattleStrategy(*reader)); }
};

// Saves one.
class SaveStrategyAction : public GameAction {
protected:
    void SendStrategy() {
        strategy = param->Record<BattleStrategy>("strategy");
        ActionGeneralTranslate::WriteStrategyInPacket(strategy.get());
    }
    void DecodePackage() override { ReadInt("status"); }
    bool IsSaved() const { return actionResult->Get<StandardStatus>("status") == StandardStatus::Success; }

    std::shared_ptr<BattleStrategy> strategy;
};
