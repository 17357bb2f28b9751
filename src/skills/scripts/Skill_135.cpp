#include "skills/AttrSkill.h"

// 运筹帷幄: the bond strengthens his magic.
class Skill_135 : public AttrBond<&FighterBattleAttribute::power_magical> {};
static const Registered<Skill_135> skill135(135);
