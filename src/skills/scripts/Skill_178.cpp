#include "skills/BaseSkill.h"

// 人中吕布: strikes harder than anybody.
class Skill_178 : public BaseSkill {
    void SkillInit() override { m_actor->attribute->power_physical += Level(A, B); }
};
static const Registered<Skill_178> skill178(178);
