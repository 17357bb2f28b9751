#include "skills/AttrSkill.h"

// 定心: raises the caster's magical resistance for the whole battle.
class Skill_60 : public AttrSkill<&FighterBattleAttribute::resisitance_magical, BuffTextType::DefenceIncrese> {};
static const Registered<Skill_60> skill60(60);
