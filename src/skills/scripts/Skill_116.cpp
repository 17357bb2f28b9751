#include "skills/AttrSkill.h"

// 雄姿英发: raises the caster's magical power for the whole battle.
class Skill_116 : public AttrSkill<&FighterBattleAttribute::power_magical, BuffTextType::PowerIncrese> {};
static const Registered<Skill_116> skill116(116);
