/*
 * Each health change recomputes the whole bonus and applies only its difference from the last one,
 * so healing can take power away again.
 */
#include "skills/BaseSkill.h"

// 愈战愈勇: raises the caster's physical power for each 15% of health that he has lost.
class Skill_69 : public BaseSkill {
    void SkillInit() override {
        ListenToOwner(CustomEventType::Fighter_AddHp, &Skill_69::OnHealthChange);
        ListenToOwner(CustomEventType::Fighter_curHp_minus, &Skill_69::OnHealthChange);
    }
    void OnHealthChange() {
        // At 60% health, 0.4 / 0.15 is 2.67, so 2 steps count.
        const int bonusSteps = Floor((1 - TargetCurHpPercent(m_actor)) / 0.15f);
        const int previousBonus = std::exchange(bonus, bonusSteps * Level(A, B));
        m_actor->attribute->power_physical += bonus - previousBonus;
        if (bonus > previousBonus) ShowBuffText(m_actor, BuffTextType::PowerIncrese);
    }

    int bonus = 0;
};
static const Registered<Skill_69> skill69(69, CastAnimaType::SpecialAnima);
