#pragma once
#include "modes/arena/ArenaBattleManager.h"

// A fight on the flight: the player commands, his lord must not fall, and how everybody comes out of it counts for the
// next one.
class SurviveBattleManager : public ArenaBattleManager {
    void InitUserAi() override;
    void CheckStageResult() override;
    void SendResultToServer(BattleResult result) override;
};
