#include "skills/BaseSkill.h"

// 嗜血: each of his blows gives him back some of the health that it takes.
class Skill_101 : public BaseSkill {
    void SkillInit() override {
        MarkAsPassiveSkill();
        m_actor->attribute->suck_blood += Level(A, B);
    }
};
static const Registered<Skill_101> skill101(101, CastAnimaType::SpecialAnima);
