#include "skills/ExecuteSkill.h"

// 千里取首: strikes the weakest enemy and may kill him at once.
class Skill_38 : public ExecuteSkill {};
static const Registered<Skill_38> skill38(38, CastAnimaType::SpecialAnima);
