#include "skills/HaloSkill.h"

// 辟邪: an aura that raises the magical resistance of all friends.
class Skill_121 : public AttrHalo<&FighterBattleAttribute::resisitance_magical> {};
static const Registered<Skill_121> skill121(121);
