#include "skills/HaloSkill.h"

// 磐石: an aura that raises the physical armour of all friends.
class Skill_46 : public AttrHalo<&FighterBattleAttribute::armor_physical> {};
static const Registered<Skill_46> skill46(46);
