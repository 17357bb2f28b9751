#include "skills/DrainingSkill.h"

// 月华: moonbeams fall on enemies at random, and each heals him.
class Skill_32 : public DrainingSkill {
    Fighter* NextTarget() const override { return GetRandomEnemy(); }
};
static const Registered<Skill_32> skill32(32, CastAnimaType::SpecialAnima);
