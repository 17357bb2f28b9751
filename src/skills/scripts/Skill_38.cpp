#include "skills/ExecuteSkill.h"

// 千里取首: finishes whoever is weakest.
class Skill_38 : public ExecuteSkill {};
static const Registered<Skill_38> skill38(38, CastAnimaType::SpecialAnima);
