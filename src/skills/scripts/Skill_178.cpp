#include "skills/AttrSkill.h"

// 人中吕布: raises the caster's physical power for the whole battle.
class Skill_178 : public AttrSkill<&FighterBattleAttribute::power_physical> {};
static const Registered<Skill_178> skill178(178);
