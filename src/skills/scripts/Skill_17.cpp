#include "skills/BaseSkill.h"

// 飞骑劫营: a shock wave through the enemies; part of its damage heals the caster.
class Skill_17 : public BaseSkill {
    void OnCastAnimaLanuch() override {
        LanuchShockWave(main, m_actor->gameObject, [this](Fighter* enemy) {
            const float lifestealFraction = C;
            const int hurt = Level(A, B);
            PhysicalSkillHurtTarget(enemy, hurt, hit1);
            DirectHealTarget(m_actor, Share(lifestealFraction, hurt));
        });
    }
};
static const Registered<Skill_17> skill17(17);
