#include "skills/BaseSkill.h"

// 深入敌后: a fireball hits the area behind the nearest enemy.
class Skill_107 : public BaseSkill {
    void OnCastAnimaLanuch() override {
        const Fighter* nearest = GetNearestEnemy();
        if (!IsTargetValid(nearest)) return;
        const float radius = C;
        Blast(nearest->gameObject->Position() + glm::vec3(0, 0, 3), radius,
              [this](Fighter* enemy) { MagicalSkillHurtTarget(enemy, Level(A, B), hit1); });
    }
};
static const Registered<Skill_107> skill107(107);
