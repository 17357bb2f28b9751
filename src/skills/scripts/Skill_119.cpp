#include "skills/WaveSkill.h"

// 潮涌: a shock wave of magic damage through the enemies.
class Skill_119 : public WaveSkill {};
static const Registered<Skill_119> skill119(119, CastAnimaType::NormalAnima2);
