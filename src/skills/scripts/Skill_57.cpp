#include "skills/BaseSkill.h"

// 离火: hurts the enemies around the nearest one. For 3 seconds they are healed by 30% less.
class Skill_57 : public BaseSkill {
    void OnCastAnimaLanuch() override {
        const float radius = C;
        Blast(GetNearestEnemy(), radius, [this](Fighter* enemy) {
            constexpr float healFactor = 0.7f;
            MagicalSkillHurtTarget(enemy, Level(A, B), hit1);
            AddBaseBuffToTarget(
                enemy, {}, 3, [](Fighter* burnt) { burnt->attribute->healMulty *= healFactor; },
                [](Fighter* burnt) { burnt->attribute->healMulty /= healFactor; });
        });
    }
};
static const Registered<Skill_57> skill57(57);
