#include "skills/BaseSkill.h"

// 以弱胜强: lightning strikes the nearest enemy up to five times, depending on the ratio of his health to the caster's.
class Skill_106 : public BaseSkill {
    void OnCastBegin() override {
        StopVolley();
        BaseSkill::OnCastBegin();
    }
    void OnCastAnimaLanuch() override {
        Fighter* enemy = GetNearestEnemy();
        if (!IsTargetValid(enemy)) return;
        const float enemyToOwnHealthRatio =
            static_cast<float>(enemy->attribute->curHp) / static_cast<float>(m_actor->attribute->curHp);
        const int strikes = enemyToOwnHealthRatio > 1.8f   ? 5
                            : enemyToOwnHealthRatio > 1.6f ? 4
                            : enemyToOwnHealthRatio > 1.4f ? 3
                            : enemyToOwnHealthRatio > 1.2f ? 2
                                                           : 1;
        StartVolley(strikes, 0.6f, [this, enemy] {
            if (!IsTargetValid(enemy)) StopVolley();  // stops for good, even if the enemy is revived
            PointEffectAtTarget(hit1, enemy, [this](Fighter* target) { MagicalSkillHurtTarget(target, Level(A, B)); });
        });
    }
};
static const Registered<Skill_106> skill106(106, CastAnimaType::SpecialAnima);
