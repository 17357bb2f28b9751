#include "skills/BaseSkill.h"

// 断后: a rock hits the area in front of the farthest enemy.
class Skill_108 : public BaseSkill {
    void OnCastAnimaLanuch() override {
        const Fighter* farthest = GetFarthestEnemy();
        if (!IsTargetValid(farthest)) return;
        const float radius = C;
        Blast(farthest->gameObject->Position() - glm::vec3(0, 0, 5.5f), radius,
              [this](Fighter* enemy) { MagicalSkillHurtTarget(enemy, Level(A, B), hit1); });
    }
};
static const Registered<Skill_108> skill108(108);
