#pragma once
#include "battle/flow/BattleManager.h"
#include "modes/arena/ArenaBattleInfo.h"

class NewRankWindow;
class StrategyExcutor;

// A fight between two players' lineups: both lords ride along, both sides cast by their plans, and the player looks on.
// Here its end is told to the arena.
//
// Other fights against lords derive from it and replace what they do differently: who leads the player's side
// (InitUserAi), what is added to each side (AddBonuses), when it is decided (CheckStageResult) and what follows then
// (OnDecided), and who hears of it (SendResultToServer).
class ArenaBattleManager : public BattleManager {
protected:
    // Sets both sides up for a fight, on a field that may still be full of the last one. The first one's opening comes
    // by itself; those that follow go on with InitMagicManager and ShowStartBattle.
    void PrepareFight(std::shared_ptr<ArenaBattleInfo> info);

    virtual void InitUserAi();   // casts by his plan, and nobody can change that
    virtual void InitEnemyAi();  // the same on the other side
    virtual void AddBonuses();   // of the formations and bonds
    virtual void OnDecided(BattleResult result);

    void Init() override;
    int battleTime() const override;
    void InitPauseMenu() override;
    void InitMode() override;
    void InitMagicManager() override;
    Fighter* CreateFighter(const FighterBattleAttribute& record, BattleSide side, const glm::vec3& position,
                           const glm::quat& rotation, int positionIndex) override;
    bool OpensWithShout() const override { return false; }
    void StartNewStage() override;
    void CheckStageResult() override;
    void SendResultToServer(BattleResult result) override;

    void BlockUserSkill();

    std::shared_ptr<ArenaBattleInfo> _info;

private:
    void OnResult(const ActionResult& reply);
    void ShowRankUp(int newRank, int oldRank, const NetBattleAward& award);
    void CreateAi(BattleSide side, const std::shared_ptr<BattleStrategy>& plan);

    NewRankWindow* rankWindow = nullptr;  // once the player stands higher than ever
};

// Starts the cast plan of its side when the fight begins.
class ArenaAutoUser : public BaseGameEntity {
public:
    void Init(StrategyExcutor* executor) { ai = executor; }

private:
    void Init() override;

    StrategyExcutor* ai = nullptr;
};
