#include "skills/HaloSkill.h"

// 坚阵: closes the ranks, and all friends are better armoured.
class Skill_13 : public AttrHalo<&FighterBattleAttribute::armor_physical> {};
static const Registered<Skill_13> skill13(13);
