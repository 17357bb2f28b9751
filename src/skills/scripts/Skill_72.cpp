#include "skills/BaseSkill.h"

// 火攻: burns the enemies around the nearest one.
class Skill_72 : public BaseSkill {
    void OnCastAnimaLanuch() override {
        const float radius = C;
        Blast(GetNearestEnemy(), radius, [this](Fighter* enemy) { MagicalSkillHurtTarget(enemy, Level(A, B), hit1); });
    }
};
static const Registered<Skill_72> skill72(72);
