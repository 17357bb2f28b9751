#include "skills/WaveSkill.h"

// 裂地: the earth splits right through the enemies.
class Skill_149 : public WaveSkill {};
static const Registered<Skill_149> skill149(149);
