#include "skills/BaseSkill.h"

// 勇冠三军: strikes harder than others.
class Skill_81 : public BaseSkill {
    void SkillInit() override { m_actor->attribute->power_physical += Level(A, B); }
};
static const Registered<Skill_81> skill81(81, CastAnimaType::SpecialAnima);
