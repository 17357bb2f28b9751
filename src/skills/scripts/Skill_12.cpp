#include "skills/BaseSkill.h"

// 青龙偃月: sweeps his blade through everybody before him, as soon as he begins.
class Skill_12 : public BaseSkill {
    void OnCastBegin() override {
        const float radius = C, degrees = D;
        Sweep(degrees, radius, [this](Fighter* enemy) { PhysicalSkillHurtTarget(enemy, Level(A, B), hit1); });
    }
};
static const Registered<Skill_12> skill12(12, CastAnimaType::NormalAnima2);
