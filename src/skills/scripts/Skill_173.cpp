#include "skills/WaveSkill.h"

// 太平妖风: a shock wave of magic damage through the enemies.
class Skill_173 : public WaveSkill {};
static const Registered<Skill_173> skill173(173);
