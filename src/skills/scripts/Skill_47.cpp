#include "skills/HaloSkill.h"

// 星辉: strengthens the magic of his side.
class Skill_47 : public AttrHalo<&FighterBattleAttribute::power_magical> {};
static const Registered<Skill_47> skill47(47);
