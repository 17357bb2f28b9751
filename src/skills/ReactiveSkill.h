#pragma once
#include "skills/BaseSkill.h"
#include "skills/buffs/BuffEntity.h"

// A buff that triggers by chance when the fighter is hurt, but not while the previous one is still active.
class ReactiveSkill : public BaseSkill {
protected:
    void SkillInit() override { ListenToOwner(CustomEventType::Fighter_underhurt, &ReactiveSkill::OnMoment); }
    virtual float Chance() const { return A; }
    virtual BuffEntity* Answer(Fighter* target) = 0;  // gets the fighter of the event: for damage its victim

    void OnMoment(Fighter* target) {
        if ((m_answer && m_answer->IsActive()) || !ProbabilityHappen(Chance())) return;
        m_answer = Answer(target);
    }

private:
    BuffEntity* m_answer = nullptr;
};
