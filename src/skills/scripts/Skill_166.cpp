#include "skills/BaseSkill.h"

// 震弦箭: shoots a random enemy and may stun him.
class Skill_166 : public BaseSkill {
    void OnCastAnimaLanuch() override {
        FlyEffectToTarget(main, GetRandomEnemy(), [this](Fighter* enemy) {
            const float chance = C, seconds = D;
            PhysicalSkillHurtTarget(enemy, Level(A, B));
            if (ProbabilityHappen(chance)) StunTarget(enemy, seconds);
        });
    }
};
static const Registered<Skill_166> skill166(166, CastAnimaType::NormalAnima2);
