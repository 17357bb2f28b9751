#include "skills/AttrSkill.h"

// 珠联璧合: a bond between heroes that raises the caster's magical power.
class Skill_146 : public AttrBond<&FighterBattleAttribute::power_magical> {};
static const Registered<Skill_146> skill146(146);
