#include "skills/BaseSkill.h"

// 倾城一笑: mind control over a random enemy for a while, unless he resists.
class Skill_86 : public BaseSkill {
    void OnCastAnimaLanuch() override {
        const float resistance = A, seconds = B;
        Fighter* enemy = GetRandomEnemy();
        if (IsTargetValid(enemy) && LevelProbabilityHappen(enemy, resistance, BuffTextType::Dodge))
            MindControlTarget(enemy, seconds, hit1);
    }
};
static const Registered<Skill_86> skill86(86);
