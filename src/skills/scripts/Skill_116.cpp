#include "skills/AttrSkill.h"

// 雄姿英发: permanently raises magical power.
class Skill_116 : public AttrSkill<&FighterBattleAttribute::power_magical, BuffTextType::PowerIncrese> {};
static const Registered<Skill_116> skill116(116);
