#include "skills/AttrSkill.h"

// 重甲: raises the caster's physical armour for the whole battle.
class Skill_3 : public AttrSkill<&FighterBattleAttribute::armor_physical> {};
static const Registered<Skill_3> skill3(3);
