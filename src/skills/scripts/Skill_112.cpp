#include "skills/HaloSkill.h"

// 铁桶阵: an aura that raises the physical armour of all friends.
class Skill_112 : public AttrHalo<&FighterBattleAttribute::armor_physical, BuffTextType::DefenceIncrese> {};
static const Registered<Skill_112> skill112(112);
