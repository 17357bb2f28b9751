#include "skills/AttrSkill.h"

// 重甲: heavier armour, for good.
class Skill_3 : public AttrSkill<&FighterBattleAttribute::armor_physical> {};
static const Registered<Skill_3> skill3(3);
