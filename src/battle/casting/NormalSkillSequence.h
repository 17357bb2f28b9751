#pragma once
#include <deque>

#include "app/BaseGameEntity.h"
#include "app/EventManager.h"

class Fighter;

// Casts the normal skills of a fighter as his record scripts them: pairs of a number of attacks and the skill after
// them. The sequence of the stage's start comes once in each stage, then the normal one again and again.
class NormalSkillSequence : public BaseGameEntity {
public:
    using BaseGameEntity::Init;
    void Init(Fighter* owner);

private:
    using Sequence = std::deque<int>;

    void Restart(BaseEventBody&);
    void OnRevive(BaseEventBody& info);
    void OnAttack(BaseEventBody& info);
    void SetNextSkill();
    void Check();
    void CheckInNextFrame();

    Fighter* m_owner = nullptr;
    Sequence startStage_attackSeq, startStage_skillSeq, normal_attackSeq, normal_skillSeq;
    int attackLeftFromNextSkill = 0;
    int nextSkillID = 0;
};
