#include "skills/AttrSkill.h"

// 珠联璧合: the bonus of a bond between heroes, which raises magical power.
class Skill_146 : public AttrBond<&FighterBattleAttribute::power_magical> {};
static const Registered<Skill_146> skill146(146);
