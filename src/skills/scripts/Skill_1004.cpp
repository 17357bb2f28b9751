#include "skills/ExecuteSkill.h"

// 白虎噬魂: pounces on the most wounded enemy, who may not survive it.
class Skill_1004 : public ExecuteSkill {};
static const Registered<Skill_1004> skill1004(1004, CastAnimaType::SpecialAnima);
