#include "skills/BaseSkill.h"

// 青龙偃月: hits all enemies in a sector in front of the caster, at the beginning of the cast.
class Skill_12 : public BaseSkill {
    void OnCastBegin() override {
        const float radius = C, degrees = D;
        Sweep(degrees, radius, [this](Fighter* enemy) { PhysicalSkillHurtTarget(enemy, Level(A, B), hit1); });
    }
};
static const Registered<Skill_12> skill12(12, CastAnimaType::NormalAnima2);
