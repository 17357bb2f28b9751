#include "skills/HaloSkill.h"

// 清音: an aura that raises the magical armour of all friends.
class Skill_48 : public AttrHalo<&FighterBattleAttribute::armor_magical> {};
static const Registered<Skill_48> skill48(48);
