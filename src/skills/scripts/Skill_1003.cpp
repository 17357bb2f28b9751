#include "skills/LifestealSkill.h"

// 青龙夺珠: strikes the nearest enemy several times and heals the caster by a part of the damage.
class Skill_1003 : public LifestealSkill {
    Fighter* NextTarget() const override { return GetNearestEnemy(); }
};
static const Registered<Skill_1003> skill1003(1003, CastAnimaType::SpecialAnima);
