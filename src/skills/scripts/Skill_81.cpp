#include "skills/AttrSkill.h"

// 勇冠三军: raises the caster's physical power for the whole battle.
class Skill_81 : public AttrSkill<&FighterBattleAttribute::power_physical> {};
static const Registered<Skill_81> skill81(81, CastAnimaType::SpecialAnima);
