#include "skills/HaloSkill.h"

// 饮血: an aura that raises the lifesteal of all friends.
class Skill_125 : public AttrHalo<&FighterBattleAttribute::suck_blood> {};
static const Registered<Skill_125> skill125(125);
