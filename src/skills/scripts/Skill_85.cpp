#include "skills/MendingSkill.h"

// 青囊妙手: a physician's hand for whoever needs it most.
class Skill_85 : public MendingSkill {};
static const Registered<Skill_85> skill85(85, CastAnimaType::SpecialAnima);
