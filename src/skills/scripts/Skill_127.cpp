#include "skills/HaloSkill.h"

// 连绵不绝: an aura that shortens the cooldowns of all friends.
class Skill_127 : public AttrHalo<&FighterBattleAttribute::skill_cd_reduce> {};
static const Registered<Skill_127> skill127(127);
