#include "skills/AttrSkill.h"

// 并肩作战: the bond hardens his armour.
class Skill_132 : public AttrBond<&FighterBattleAttribute::armor_physical> {};
static const Registered<Skill_132> skill132(132);
