#include "skills/BaseSkill.h"

// 镜心: reflects a part of the magic damage that the caster takes.
class Skill_91 : public BaseSkill {
    void SkillInit() override {
        KeepWhileAlive(ShowEffect(main, m_actor));
        ListenToOwner(CustomEventType::Fighter_underhurt, &Skill_91::OnHurt);
    }
    void OnHurt(HurtEventBody& hurt) {
        if (hurt.hurtType != HurtType::MagicSkillHurt) return;
        const int reflectedDamage = Share(LevelFraction(A, B), hurt.hurtNum);
        hurt.hurtNum -= reflectedDamage;
        DebuffHurtTarget(hurt.hurtFrom, reflectedDamage);
    }
};
static const Registered<Skill_91> skill91(91, CastAnimaType::SpecialAnima);
