#include "skills/AttrSkill.h"

// 运筹帷幄: the bonus of a bond between heroes, which raises magical power.
class Skill_135 : public AttrBond<&FighterBattleAttribute::power_magical> {};
static const Registered<Skill_135> skill135(135);
