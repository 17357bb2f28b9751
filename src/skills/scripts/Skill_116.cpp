#include "skills/AttrSkill.h"

// 雄姿英发: the power of his magic rises.
class Skill_116 : public AttrSkill<&FighterBattleAttribute::power_magical, BuffTextType::PowerIncrese> {};
static const Registered<Skill_116> skill116(116);
