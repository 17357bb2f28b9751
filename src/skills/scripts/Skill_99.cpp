#include "skills/InvulnerableSkill.h"

// 不可侵犯: invulnerable to others.
class Skill_99 : public InvulnerableSkill {
    void SkillInit() override {
        InvulnerableSkill::SkillInit();
        KeepWhileAlive(ShowEffect(main, m_actor));
    }
};
static const Registered<Skill_99> skill99(99, CastAnimaType::SpecialAnima);
