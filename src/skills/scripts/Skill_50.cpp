#include "skills/BaseSkill.h"

// 刚烈: reflects a part of the damage that the caster takes from normal attacks.
class Skill_50 : public BaseSkill {
    void SkillInit() override {
        MarkAsPassiveSkill();
        ListenToOwner(CustomEventType::Fighter_curHp_minus, &Skill_50::OnHurt);
    }
    void OnHurt(HurtEventBody& hurt) {
        if (hurt.hurtType != HurtType::NormalAttackHurt) return;
        const float reflectedFraction = A;
        ShowEffect(main, m_actor);
        PhysicalSkillHurtTarget(hurt.hurtFrom, Share(reflectedFraction, hurt.hurtNum), hit1);
    }
};
static const Registered<Skill_50> skill50(50, CastAnimaType::SpecialAnima);
