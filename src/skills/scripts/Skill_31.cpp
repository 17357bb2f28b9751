#include "skills/BaseSkill.h"

// 精准: finds the weak spots more often, for good.
class Skill_31 : public BaseSkill {
    void SkillInit() override { m_actor->attribute->crit_physical += Level(A, B); }
};
static const Registered<Skill_31> skill31(31, CastAnimaType::SpecialAnima);
