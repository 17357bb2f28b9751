/*
 * Listens to hurt events in general, not just the owner's, because the caster is the attacker here
 * and not the victim.
 */
#include "skills/BaseSkill.h"

// 重箭: raises the damage of the caster's normal attacks.
class Skill_164 : public BaseSkill {
    void SkillInit() override { Listen(CustomEventType::Fighter_underhurt, &Skill_164::OnHurt); }
    void OnHurt(HurtEventBody& hurt) {
        if (hurt.hurtType != HurtType::NormalAttackHurt || hurt.hurtFrom != m_actor) return;
        // With A = 10, B = 2 and level 5, a hit of 50 becomes 60.
        const float damageIncrease = ToPercent(A + B * static_cast<float>(level()));
        hurt.hurtNum = RoundHalfEven((1 + damageIncrease) * static_cast<float>(hurt.hurtNum));
    }
};
static const Registered<Skill_164> skill164(164);
