#include "skills/AttrSkill.h"

// 勇冠三军: permanently raises physical power.
class Skill_81 : public AttrSkill<&FighterBattleAttribute::power_physical> {};
static const Registered<Skill_81> skill81(81, CastAnimaType::SpecialAnima);
