#include "skills/AttrSkill.h"

// 同仇敌忾: a bond between heroes that raises the caster's physical power.
class Skill_131 : public AttrBond<&FighterBattleAttribute::power_physical> {};
static const Registered<Skill_131> skill131(131);
