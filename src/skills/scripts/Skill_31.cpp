#include "skills/AttrSkill.h"

// 精准: permanently raises the physical critical chance.
class Skill_31 : public AttrSkill<&FighterBattleAttribute::crit_physical> {};
static const Registered<Skill_31> skill31(31, CastAnimaType::SpecialAnima);
