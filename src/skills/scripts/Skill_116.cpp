#include "skills/BaseSkill.h"

// 雄姿英发: the power of his magic rises.
class Skill_116 : public BaseSkill {
    void SkillInit() override {
        m_actor->attribute->power_magical += Level(A, B);
        ShowBuffText(m_actor, BuffTextType::PowerIncrese);
    }
};
static const Registered<Skill_116> skill116(116);
