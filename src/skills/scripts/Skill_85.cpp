#include "skills/HealSkill.h"

// 青囊妙手: heals the weakest friend.
class Skill_85 : public HealSkill {};
static const Registered<Skill_85> skill85(85, CastAnimaType::SpecialAnima);
