#include "skills/BaseSkill.h"

// 肝胆相照: raises control resistance.
class Skill_188 : public BaseSkill {
    void SkillInit() override {
        const float chance = A, fallOff = B;
        AddImmuneProb(m_actor, LevelProbability(m_actor, chance, fallOff));
    }
};
static const Registered<Skill_188> skill188(188);
