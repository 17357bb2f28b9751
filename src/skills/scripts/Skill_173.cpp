#include "skills/WaveSkill.h"

// 太平妖风: an evil wind blows right through the enemies.
class Skill_173 : public WaveSkill {};
static const Registered<Skill_173> skill173(173);
