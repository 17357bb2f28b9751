#include "skills/WaveSkill.h"

// 裂地: a shock wave of magic damage through the enemies.
class Skill_149 : public WaveSkill {};
static const Registered<Skill_149> skill149(149);
