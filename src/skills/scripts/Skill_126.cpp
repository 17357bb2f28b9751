#include "skills/HaloSkill.h"

// 噬魂: the magic of his side gives back some of the health that it takes.
class Skill_126 : public AttrHalo<&FighterBattleAttribute::mana_suckPercent> {};
static const Registered<Skill_126> skill126(126);
