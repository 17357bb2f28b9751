#include "skills/ReactiveSkill.h"

// 心有灵犀: may make the caster immune to either physical or magic damage for a while when he is hurt.
class Skill_133 : public ReactiveSkill {
    BuffEntity* CreateBuff(Fighter* actor) override {
        const float seconds = B;
        return ProbabilityHappen(0.5f) ? Immunize(actor, HurtType::PhysicalSkillHurt, seconds, hit1)
                                       : Immunize(actor, HurtType::MagicSkillHurt, seconds, hit2);
    }
};
static const Registered<Skill_133> skill133(133);
