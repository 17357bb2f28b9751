#include "skills/ExecuteSkill.h"

// 白虎噬魂: strikes the weakest enemy and may kill him at once.
class Skill_1004 : public ExecuteSkill {};
static const Registered<Skill_1004> skill1004(1004, CastAnimaType::SpecialAnima);
