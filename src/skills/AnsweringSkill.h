#pragma once
#include "skills/BaseSkill.h"
#include "skills/buffs/BuffEntity.h"

// Answers now and then, by a chance, when its fighter is hurt, and never while its last answer still lasts.
class AnsweringSkill : public BaseSkill {
protected:
    void SkillInit() override { ListenToOwner(CustomEventType::Fighter_underhurt, &AnsweringSkill::OnMoment); }
    virtual float Chance() const { return A; }
    virtual BuffEntity* Answer(Fighter* target) = 0;  // whom the moment was about: of a hurt its victim

    void OnMoment(Fighter* target) {
        if ((m_answer && m_answer->IsActive()) || !ProbabilityHappen(Chance())) return;
        m_answer = Answer(target);
    }

private:
    BuffEntity* m_answer = nullptr;
};
