#include "skills/HaloSkill.h"

// 破甲之道: an aura that raises the physical penetration of all friends.
class Skill_122 : public AttrHalo<&FighterBattleAttribute::chuantou_physical> {};
static const Registered<Skill_122> skill122(122);
