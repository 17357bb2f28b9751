#include "skills/AttrSkill.h"

// 同仇敌忾: the bond makes him strike harder.
class Skill_131 : public AttrBond<&FighterBattleAttribute::power_physical> {};
static const Registered<Skill_131> skill131(131);
