#include "platform/base/Random.h"
#include "skills/BaseSkill.h"

// 天罗地网: immobilises one to three enemies for 4 seconds, unless they resist.
class Skill_118 : public BaseSkill {
    void OnCastAnimaLanuch() override {
        for (Fighter* enemy : GetRandomEnemyWithCount(Random::Range(1, 4))) {
            if (!IsTargetValid(enemy) || !LevelProbabilityHappen(enemy, 4)) continue;
            if (FrozenTarget(enemy, 4, main)) ShowBuffText(enemy, BuffTextType::Prison);
        }
    }
};
static const Registered<Skill_118> skill118(118);
