#include "skills/BaseSkill.h"

// 肝胆相照: raises the caster's resistance to crowd control.
class Skill_188 : public BaseSkill {
    void SkillInit() override {
        const float chance = A, chanceDecreasePerLevel = B;
        AddImmuneProb(m_actor, LevelProbability(m_actor, chance, chanceDecreasePerLevel));
    }
};
static const Registered<Skill_188> skill188(188);
