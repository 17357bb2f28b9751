#pragma once
#include <map>
#include <memory>
#include <vector>

#include "app/BaseGameEntity.h"
#include "app/EventManager.h"
#include "battle/flow/BattleSide.h"

class AutoCastSkillInfo;
class BattleStrategy;
class Fighter;
class Lord;

// Lets one side cast automatically: follows its cast plan (the order of the heroes' special skills), with at most one
// cast per second, and transforms its lord whenever possible.
class StrategyExcutor : public BaseGameEntity {
public:
    // Pass a copy of the plan: fighters who die are removed from it. If keepsTurnsOfFallen is true, their turns pass
    // unused; otherwise the others cast more often.
    void Init(BattleSide theSide, std::shared_ptr<BattleStrategy> strategy,
              const std::vector<Fighter*>& controlFighterList, Lord* controlLord, bool keepsTurnsOfFallen);
    void StartWork();
    void StopWork();

private:
    using Entry = std::shared_ptr<AutoCastSkillInfo>;

    void Init() override;
    void OnStartCast(BaseEventBody& info);
    void OnFighterDead(BaseEventBody& info);

    Routine WorkTick();
    void LordStartTransform();
    void CastCurSkill();
    void MoveToNextSkill();
    bool FighterSkillCorrect(const AutoCastSkillInfo& info) const;
    bool FighterCastSkill(const AutoCastSkillInfo& info) const;
    Fighter* FindAvailableFighter(int fighterId) const;  // null if the fighter isn't in the battle
    bool ControlsFighter(const Fighter* fighter) const;

    BattleSide _side = BattleSide::User;
    bool _keepsTurnsOfFallen = false;
    std::map<int, Fighter*> _controlFighterMap;
    std::shared_ptr<BattleStrategy> _curStrategy;
    Entry _curSkillInfo;  // entry of the cast plan that is cast at the next tick
    Entry _curWaitSkill;  // entry whose cast was refused; tried again at the next tick
    Lord* _controlLord = nullptr;
    RoutineHandle m_castRoutine;
};
