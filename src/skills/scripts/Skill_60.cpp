#include "skills/BaseSkill.h"

// 定心: magic does less to him.
class Skill_60 : public BaseSkill {
    void SkillInit() override {
        m_actor->attribute->resisitance_magical += Level(A, B);
        ShowBuffText(m_actor, BuffTextType::DefenceIncrese);
    }
};
static const Registered<Skill_60> skill60(60);
