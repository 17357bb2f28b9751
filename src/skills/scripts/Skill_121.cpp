#include "skills/HaloSkill.h"

// 辟邪: steels his side against magic.
class Skill_121 : public AttrHalo<&FighterBattleAttribute::resisitance_magical> {};
static const Registered<Skill_121> skill121(121);
