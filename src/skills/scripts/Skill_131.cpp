#include "skills/AttrSkill.h"

// 同仇敌忾: the bonus of a bond between heroes, which raises physical power.
class Skill_131 : public AttrBond<&FighterBattleAttribute::power_physical> {};
static const Registered<Skill_131> skill131(131);
