#include "skills/DrainingSkill.h"

// 青龙夺珠: one pearl after the other strikes the nearest enemy and heals the dragon.
class Skill_1003 : public DrainingSkill {
    Fighter* NextTarget() const override { return GetNearestEnemy(); }
};
static const Registered<Skill_1003> skill1003(1003, CastAnimaType::SpecialAnima);
