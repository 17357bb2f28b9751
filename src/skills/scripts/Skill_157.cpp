#include "skills/BaseSkill.h"

// 老当益壮: strikes harder.
class Skill_157 : public BaseSkill {
    void SkillInit() override { m_actor->attribute->power_physical += Level(A, B); }
};
static const Registered<Skill_157> skill157(157);
