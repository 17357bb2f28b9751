#include "skills/HaloSkill.h"

// 星辉: an aura that raises the magical power of all friends.
class Skill_47 : public AttrHalo<&FighterBattleAttribute::power_magical> {};
static const Registered<Skill_47> skill47(47);
