#pragma once

#include "battle/flow/BattleManager.h"

// The first battle of a new role. It shows how battles go: the server isn't told how it ends, and the scene is left by
// its own button alone.
class DemoBattleManager : public BattleManager {
public:
    static void Enter();  // loads until the player's state is there
    static void Begin(const std::shared_ptr<BattleInfo>& battle);
    static void EnterCity();  // the way on, with or without it

private:
    void Init() override;
    void OnForceQuit() override {}
    void SendResultToServer(BattleResult result) override;
    int GetCurStageIndex() const override { return 1; }

    void OnStageCompleted(BaseEventBody&);
    void End();

    bool m_isOver = false;
};

// Tells the tutorial that the battle begins.
class StartDemoBattle : public Component {
    void OnStart() override;
};

// Leads from the first battle to the city.
class LeaveDemoBattleBtn : public Component {
    void OnCreate() override;
    void OnClick(GameObject*);
    static void Leave();
};
