#pragma once
#include "modes/arena/ArenaBattleManager.h"

// A battle in survival mode: the player casts skills by hand, the battle is lost if his lord dies, and all remaining
// health carries over to the next battle.
class SurviveBattleManager : public ArenaBattleManager {
    void InitUserAi() override;
    void CheckStageResult() override;
    void SendResultToServer(BattleResult result) override;
    std::string QuitQuestion() const override;
};
