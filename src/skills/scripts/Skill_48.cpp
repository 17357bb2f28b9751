#include "skills/HaloSkill.h"

// 清音: guards his side against magic.
class Skill_48 : public AttrHalo<&FighterBattleAttribute::armor_magical> {};
static const Registered<Skill_48> skill48(48);
