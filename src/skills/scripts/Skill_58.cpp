#include "skills/HaloSkill.h"

// 借东风: the wind turns, and the magic of his side grows.
class Skill_58 : public AttrHalo<&FighterBattleAttribute::power_magical, BuffTextType::PowerIncrese> {};
static const Registered<Skill_58> skill58(58);
