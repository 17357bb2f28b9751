#include "skills/BaseSkill.h"

// 远雷: lightning strikes the enemies around the farthest one.
class Skill_174 : public BaseSkill {
    void OnCastAnimaLanuch() override {
        const Fighter* farthest = GetFarthestEnemy();
        if (!IsTargetValid(farthest)) return;
        const float radius = C;
        // Hits the area around the enemy's position at the time of the hit, so that he can't escape by moving.
        ShowAreaEffect(farthest->gameObject->Position(), radius, [=, this] {
            for (Fighter* enemy : GetEenmyInCircle(farthest->gameObject->Position(), radius))
                MagicalSkillHurtTarget(enemy, Level(A, B), hit1);
        });
    }
};
static const Registered<Skill_174> skill174(174, CastAnimaType::NormalAnima2);
