#pragma once
#include <deque>

#include "app/BaseGameEntity.h"
#include "app/EventManager.h"

class Fighter;

// Casts the normal skills of a fighter in the order that his attributes define: a list of pairs, each with a number of
// attacks and the skill to cast after them. The opening sequence is used once per stage, then the normal sequence
// repeats.
class NormalSkillSequence : public BaseGameEntity {
public:
    using BaseGameEntity::Init;
    void Init(Fighter* owner);

private:
    using Sequence = std::deque<int>;

    void Restart();
    void OnRevive(BaseEventBody& info);
    void OnAttack(BaseEventBody& info);
    void SetNextSkill();
    void CastSkillIfDue();
    void CheckNextSkillInNextFrame();

    Fighter* m_owner = nullptr;
    Sequence startStage_attackSeq, startStage_skillSeq, normal_attackSeq, normal_skillSeq;
    int attackLeftFromNextSkill = 0;
    int nextSkillID = 0;
};
