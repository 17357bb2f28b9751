#include "skills/BaseSkill.h"

// 化气为刃: when the caster is healed, nearby enemies take a part of that amount as damage.
class Skill_66 : public BaseSkill {
    void SkillInit() override { ListenToOwner(CustomEventType::Fighter_BeenHeal, &Skill_66::OnHealed); }
    void OnHealed(int heal) {
        const float radius = C;
        ShowEffect(main, m_actor);
        for (Fighter* enemy : GetEnemySurround(radius))
            MagicalSkillHurtTarget(enemy, Share(LevelFraction(B, A), heal), hit1);
    }
};
static const Registered<Skill_66> skill66(66, CastAnimaType::SpecialAnima);
