#include "skills/BaseSkill.h"

// 麻痹: the caster's magic damage stuns its target with a given chance, which falls with the target's level.
class Skill_23 : public BaseSkill {
    void SkillInit() override { Listen(CustomEventType::Fighter_curHp_minus, &Skill_23::OnHurt); }
    void OnHurt(HurtEventBody& hurt) {
        if (hurt.hurtFrom != m_actor || hurt.hurtType != HurtType::MagicSkillHurt) return;
        const float chance = A, resistance = B, seconds = C;
        Fighter* victim = FighterOfEvent(hurt);
        if (ProbabilityHappen(LevelProbability(victim, chance, resistance))) StunTarget(victim, seconds);
    }
};
static const Registered<Skill_23> skill23(23, CastAnimaType::SpecialAnima);
