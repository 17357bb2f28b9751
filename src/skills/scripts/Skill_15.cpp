#include "skills/BaseSkill.h"

// 泥沼术: hurts the enemies around the nearest one and slows them for 3 seconds.
class Skill_15 : public BaseSkill {
    void OnCastAnimaLanuch() override {
        const float radius = C;
        Blast(GetNearestEnemy(), radius, [this](Fighter* enemy) {
            MagicalSkillHurtTarget(enemy, Level(A, B), hit1);
            Slow(enemy, 0.3f, 3);
        });
    }
};
static const Registered<Skill_15> skill15(15);
