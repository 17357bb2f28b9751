#include "skills/AttrSkill.h"

// 并肩作战: a bond between heroes that raises the caster's physical armour.
class Skill_132 : public AttrBond<&FighterBattleAttribute::armor_physical> {};
static const Registered<Skill_132> skill132(132);
