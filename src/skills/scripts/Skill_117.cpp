#include "skills/MendingSkill.h"

// 锦囊: help in need, for the most wounded friend.
class Skill_117 : public MendingSkill {};
static const Registered<Skill_117> skill117(117, CastAnimaType::SpecialAnima);
