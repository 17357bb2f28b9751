#include "skills/HaloSkill.h"

// 破法之道: an aura that raises the magical penetration of all friends.
class Skill_123 : public AttrHalo<&FighterBattleAttribute::chuantou_magical> {};
static const Registered<Skill_123> skill123(123);
