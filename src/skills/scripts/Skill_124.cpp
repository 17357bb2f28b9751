#include "skills/HaloSkill.h"

// 不动如山: an aura that raises the physical resistance of all friends.
class Skill_124 : public AttrHalo<&FighterBattleAttribute::resisitance_physical> {};
static const Registered<Skill_124> skill124(124);
