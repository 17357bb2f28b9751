/*
 * Shortens or lengthens nothing per hit: the attack interval is rewritten once at initialisation,
 * and each later normal attack only rolls for the stun.
 */
#include "skills/BaseSkill.h"

// 并辔疾驰: raises the caster's attack speed; his normal attacks may stun.
class Skill_137 : public BaseSkill {
    void SkillInit() override {
        float& interval = m_actor->attribute->curAttackInterval;
        // interval is a reference, so this assignment changes the fighter's own attribute.
        interval = CalculateAttackSpeed(interval, ToPercent(A), ValueChangeMethod::Increase);
        ShowBuffText(m_actor, BuffTextType::SpeedIncrese);
        ShowMainOnceFighting();
        ListenToOwner(CustomEventType::Fighter_normal_attack, &Skill_137::OnStrike);
    }
    void OnStrike(Fighter* target) {
        const float chance = B, seconds = C;
        if (ProbabilityHappen(chance)) StunTarget(target, seconds);
    }
};
static const Registered<Skill_137> skill137(137);
