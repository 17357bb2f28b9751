#include "skills/BaseSkill.h"

// 远雷: lightning strikes the farthest enemy and all around him.
class Skill_174 : public BaseSkill {
    void OnCastAnimaLanuch() override {
        const float radius = C;
        Blast(GetFarthestEnemy(), radius, [this](Fighter* enemy) { MagicalSkillHurtTarget(enemy, Level(A, B), hit1); });
    }
};
static const Registered<Skill_174> skill174(174, CastAnimaType::NormalAnima2);
