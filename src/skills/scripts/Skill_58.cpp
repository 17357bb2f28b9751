#include "skills/HaloSkill.h"

// 借东风: an aura that raises the magical power of all friends.
class Skill_58 : public AttrHalo<&FighterBattleAttribute::power_magical, BuffTextType::PowerIncrese> {};
static const Registered<Skill_58> skill58(58);
