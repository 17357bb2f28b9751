#include "skills/HaloSkill.h"

// 坚阵: an aura that raises the physical armour of all friends.
class Skill_13 : public AttrHalo<&FighterBattleAttribute::armor_physical> {};
static const Registered<Skill_13> skill13(13);
