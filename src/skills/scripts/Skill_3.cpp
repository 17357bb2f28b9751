#include "skills/AttrSkill.h"

// 重甲: permanently raises physical armour.
class Skill_3 : public AttrSkill<&FighterBattleAttribute::armor_physical> {};
static const Registered<Skill_3> skill3(3);
