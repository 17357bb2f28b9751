#include "skills/HaloSkill.h"

// 虎威: an aura that raises the physical power of all friends.
class Skill_45 : public AttrHalo<&FighterBattleAttribute::power_physical> {};
static const Registered<Skill_45> skill45(45);
