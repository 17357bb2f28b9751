#include "skills/AttrSkill.h"

// 老当益壮: permanently raises physical power.
class Skill_157 : public AttrSkill<&FighterBattleAttribute::power_physical> {};
static const Registered<Skill_157> skill157(157);
