#include "skills/AttrSkill.h"

// 老当益壮: raises the caster's physical power for the whole battle.
class Skill_157 : public AttrSkill<&FighterBattleAttribute::power_physical> {};
static const Registered<Skill_157> skill157(157);
