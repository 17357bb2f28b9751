#include "skills/HaloSkill.h"

// 铁桶阵: hardens the armour of his side.
class Skill_112 : public AttrHalo<&FighterBattleAttribute::armor_physical, BuffTextType::DefenceIncrese> {};
static const Registered<Skill_112> skill112(112);
