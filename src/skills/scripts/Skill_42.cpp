#include "skills/BaseSkill.h"

// 万法不侵: makes the caster immune to magic damage for the whole battle.
class Skill_42 : public BaseSkill {
    void SkillInit() override {
        MarkAsPassiveSkill();
        KeepWhileAlive(ShowEffect(main, m_actor));
        ++m_actor->attribute->IsImmuneMagicalHurt;
    }
};
static const Registered<Skill_42> skill42(42, CastAnimaType::SpecialAnima);
