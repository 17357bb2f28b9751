#include "skills/InvulnerableSkill.h"

// 不可侵犯: makes the caster invulnerable to damage from others.
class Skill_99 : public InvulnerableSkill {
    void SkillInit() override {
        InvulnerableSkill::SkillInit();
        KeepWhileAlive(ShowEffect(main, m_actor));
    }
};
static const Registered<Skill_99> skill99(99, CastAnimaType::SpecialAnima);
