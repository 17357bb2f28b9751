#include "skills/BaseSkill.h"

// 倾城一笑: one enemy loses his heart to her and fights on her side for a while.
class Skill_86 : public BaseSkill {
    void OnCastAnimaLanuch() override {
        const float resistance = A, seconds = B;
        Fighter* enemy = GetRandomEnemy();
        if (IsTargetValid(enemy) && LevelProbabilityHappen(enemy, resistance, BuffTextType::Dodge))
            MindControlTarget(enemy, seconds, hit1);
    }
};
static const Registered<Skill_86> skill86(86);
