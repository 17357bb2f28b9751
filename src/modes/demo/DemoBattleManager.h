#pragma once

#include "battle/flow/BattleManager.h"

// The first battle of a new role, which demonstrates the controls. Its result isn't reported, and only its own button
// leaves the scene.
class DemoBattleManager : public BattleManager {
public:
    static void Enter();  // requests the battle and goes to its scene
    static void GoToDemoBattle(const std::shared_ptr<BattleInfo>& battle);
    static void EnterCity();  // goes to the main city, also if the first battle couldn't be started

private:
    void Init() override;
    void OnForceQuit() override {}
    void SendResultToServer(BattleResult result) override;
    int GetCurStageIndex() const override { return 1; }

    void OnStageCompleted();
    void EndBattleOnce();

    bool m_isDemoOver = false;
};

// Raises the event that starts the battle's tutorial.
class StartDemoBattle : public Component {
    void OnStart() override;
};

// The button that leaves the first battle for the city.
class LeaveDemoBattleBtn : public Component {
    void OnCreate() override;
    void OnClick();
    static void Leave();
};
