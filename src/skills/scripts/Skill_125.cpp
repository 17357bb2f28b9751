#include "skills/HaloSkill.h"

// 饮血: the blows of his side give back some of the health that they take.
class Skill_125 : public AttrHalo<&FighterBattleAttribute::suck_blood> {};
static const Registered<Skill_125> skill125(125);
