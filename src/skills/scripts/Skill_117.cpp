#include "skills/MendingSkill.h"

// 锦囊: heals the weakest friend.
class Skill_117 : public MendingSkill {};
static const Registered<Skill_117> skill117(117, CastAnimaType::SpecialAnima);
