#include "skills/HaloSkill.h"

// 噬魂: an aura that raises the magical lifesteal of all friends.
class Skill_126 : public AttrHalo<&FighterBattleAttribute::mana_suckPercent> {};
static const Registered<Skill_126> skill126(126);
