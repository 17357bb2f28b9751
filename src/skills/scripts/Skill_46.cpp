#include "skills/HaloSkill.h"

// 磐石: hardens the armour of his side.
class Skill_46 : public AttrHalo<&FighterBattleAttribute::armor_physical> {};
static const Registered<Skill_46> skill46(46);
