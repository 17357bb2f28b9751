/*
 * A cast needs a valid current target, and the damage goes to whoever is the target when the
 * animation launches.
 */
#include "skills/BaseSkill.h"

// 猛击: hits the current target.
class Skill_96 : public BaseSkill {
    bool CheckCanCast() override { return BaseSkill::CheckCanCast() && m_actor->IsTargetValid(); }
    void OnCastAnimaStart() override { ShowEffect(main, m_actor); }
    void OnCastAnimaLanuch() override { PhysicalSkillHurtTarget(m_actor->target, Level(A, B)); }
};
static const Registered<Skill_96> skill96(96);
