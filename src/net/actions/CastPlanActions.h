#pragma once
#include "battle/BattleStrategy.h"
#include "net/ActionGeneralTranslate.h"
#include "net/GameAction.h"

// Fetches the cast plan of one lineup.
class GetStrategyAction : public GameAction {
    void DecodePackage() override { Keep("strategy", ActionGeneralTranslate::DecodeUserBattleStrategy(*reader)); }
};

// Saves one.
class SaveStrategyAction : public GameAction {
protected:
    void SendStrategy();
    void DecodePackage() override { ReadInt("status"); }
};
