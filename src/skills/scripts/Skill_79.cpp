#include "skills/BaseSkill.h"

// 横扫千军: hits all enemies in a sector in front of the caster.
class Skill_79 : public BaseSkill {
    void OnCastAnimaLanuch() override {
        Sweep(45, 25, [this](Fighter* enemy) { PhysicalSkillHurtTarget(enemy, Level(A, B), hit1); });
    }
};
static const Registered<Skill_79> skill79(79, CastAnimaType::SpecialAnima);
