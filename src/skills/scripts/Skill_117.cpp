#include "skills/HealSkill.h"

// 锦囊: heals the weakest friend.
class Skill_117 : public HealSkill {};
static const Registered<Skill_117> skill117(117, CastAnimaType::SpecialAnima);
