#pragma once
#include "skills/BaseSkill.h"
#include "skills/buffs/BuffEntity.h"

// A skill that may give a buff when its fighter is hurt, or at another event that the script chooses, but not while the
// previous buff is still active.
class ReactiveSkill : public BaseSkill {
protected:
    void SkillInit() override { ListenToOwner(CustomEventType::Fighter_underhurt, &ReactiveSkill::OnTriggered); }
    virtual float Chance() const { return A; }
    virtual BuffEntity* CreateBuff(Fighter* target) = 0;  // creates the buff; target is the fighter who was hit

    void OnTriggered(Fighter* target) {
        if ((m_buff && m_buff->IsActive()) || !ProbabilityHappen(Chance())) return;
        m_buff = CreateBuff(target);
    }

private:
    BuffEntity* m_buff = nullptr;
};
