#include "skills/AttrSkill.h"

// 运筹帷幄: a bond between heroes that raises the caster's magical power.
class Skill_135 : public AttrBond<&FighterBattleAttribute::power_magical> {};
static const Registered<Skill_135> skill135(135);
