#include "skills/AttrSkill.h"

// 并肩作战: the bonus of a bond between heroes, which raises physical armour.
class Skill_132 : public AttrBond<&FighterBattleAttribute::armor_physical> {};
static const Registered<Skill_132> skill132(132);
