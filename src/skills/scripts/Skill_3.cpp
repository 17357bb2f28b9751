#include "skills/BaseSkill.h"

// 重甲: heavier armour, for good.
class Skill_3 : public BaseSkill {
    void SkillInit() override { m_actor->attribute->armor_physical += Level(A, B); }
};
static const Registered<Skill_3> skill3(3);
