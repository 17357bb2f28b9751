#include "skills/HaloSkill.h"

// 破甲之道: his side's weapons go deeper.
class Skill_122 : public AttrHalo<&FighterBattleAttribute::chuantou_physical> {};
static const Registered<Skill_122> skill122(122);
