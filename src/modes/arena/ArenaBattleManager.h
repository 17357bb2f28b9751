#pragma once
#include <string>

#include "battle/flow/BattleManager.h"
#include "modes/arena/ArenaBattleInfo.h"

class NewRankWindow;
class StrategyExcutor;

// A battle between the lineups of two players: both lords fight, both sides cast their skills automatically, and the
// player only watches. This class reports the result to the arena.
//
// Other battles against lords derive from it and override the control of the player's side (InitUserAi), bonuses
// (AddZhenFaAndJiBanBonuses), the end of a fight (CheckStageResult), what follows it (OnFightDecided), and the report
// to the server (SendResultToServer).
class ArenaBattleManager : public BattleManager {
protected:
    // Sets up both sides, after removing the fighters of a previous fight. The first fight then starts automatically;
    // for later ones call InitMagicManager and ShowStartBattle.
    void PrepareFight(std::shared_ptr<ArenaBattleInfo> info);

    virtual void InitUserAi();                // sets up automatic casting for the player's side
    virtual void InitEnemyAi();               // sets up automatic casting for the enemy side
    virtual void AddZhenFaAndJiBanBonuses();  // adds the bonuses of formations and bonds
    virtual void OnFightDecided(BattleResult result);
    // Question before the player quits from the pause menu, if he would lose more than this fight; otherwise empty.
    virtual std::string QuitQuestion() const { return {}; }

    void Init() override;
    int battleTime() const override;
    void InitPauseMenu() override;
    void InitMode() override;
    void InitMagicManager() override;
    Fighter* CreateFighter(const FighterBattleAttribute& record, BattleSide side, const glm::vec3& position,
                           const glm::quat& rotation, int positionIndex) override;
    bool StartsWithShout() const override { return false; }
    bool BothSidesFollowPlans() const override { return true; }
    void StartNewStage() override;
    void CheckStageResult() override;
    void SendResultToServer(BattleResult result) override;

    void BlockUserSkill();

    std::shared_ptr<ArenaBattleInfo> _info;

private:
    void OnResultReply(const ActionResult& reply);
    void ShowRankUp(int newRank, int oldRank);
    void CreateAi(BattleSide side, const std::shared_ptr<BattleStrategy>& plan);

    NewRankWindow* rankWindow = nullptr;  // created when the player reaches a new best rank
};

// Starts the automatic casting of one side when the fight begins.
class ArenaAutoUser : public BaseGameEntity {
public:
    void Init(StrategyExcutor* executor) { ai = executor; }

private:
    void Init() override;

    StrategyExcutor* ai = nullptr;
};
