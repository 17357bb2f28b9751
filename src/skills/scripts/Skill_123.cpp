#include "skills/HaloSkill.h"

// 破法之道: his side's magic goes deeper.
class Skill_123 : public AttrHalo<&FighterBattleAttribute::chuantou_magical> {};
static const Registered<Skill_123> skill123(123);
