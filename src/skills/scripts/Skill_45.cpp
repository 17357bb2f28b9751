#include "skills/HaloSkill.h"

// 虎威: his side strikes harder.
class Skill_45 : public AttrHalo<&FighterBattleAttribute::power_physical> {};
static const Registered<Skill_45> skill45(45);
