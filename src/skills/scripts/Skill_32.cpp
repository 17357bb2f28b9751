#include "skills/LifestealSkill.h"

// 月华: strikes random enemies and heals the caster by a part of the damage.
class Skill_32 : public LifestealSkill {
    Fighter* NextTarget() const override { return GetRandomEnemy(); }
};
static const Registered<Skill_32> skill32(32, CastAnimaType::SpecialAnima);
