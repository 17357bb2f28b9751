#include "skills/AttrSkill.h"

// 精准: raises the caster's physical critical chance for the whole battle.
class Skill_31 : public AttrSkill<&FighterBattleAttribute::crit_physical> {};
static const Registered<Skill_31> skill31(31, CastAnimaType::SpecialAnima);
