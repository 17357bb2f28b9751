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

// Casts for one side as its plan says, a skill a second, and transforms its lord whenever he can.
class StrategyExcutor : public BaseGameEntity {
public:
    // The plan must be its own: whoever is gone leaves it.
    void Init(BattleSide theSide, std::shared_ptr<BattleStrategy> strategy,
              const std::vector<Fighter*>& controlFighterList, Lord* controlLord);
    void StartWork();
    void StopWork();

private:
    using Entry = std::shared_ptr<AutoCastSkillInfo>;

    void Init() override;
    void OnStartCast(BaseEventBody& info);
    void OnFighterGone(BaseEventBody& info);
    void OnBattleEnd(BaseEventBody&) { StopWork(); }

    Routine WorkTick();
    void LordStartTransform();
    void CastCurSkill();
    void MoveToNextSkill();
    bool FighterSkillCorrect(const AutoCastSkillInfo& info) const;
    bool FighterCastSkill(const AutoCastSkillInfo& info) const;
    Fighter* Available(int fighterId) const;  // in the battle; else null
    bool Controls(const Fighter* fighter) const;

    BattleSide _side = BattleSide::User;
    std::map<int, Fighter*> _controlFighterMap;
    std::shared_ptr<BattleStrategy> _curStrategy;
    Entry _curSkillInfo;  // cast at the next tick
    Entry _curWaitSkill;  // was refused, and is tried again
    Lord* _controlLord = nullptr;
    RoutineHandle m_work;
};
