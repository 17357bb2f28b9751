#include "skills/BaseSkill.h"

// 运筹帷幄: the bond strengthens his magic.
class Skill_135 : public BaseSkill {
    void SkillInit() override {
        Grow(&FighterBattleAttribute::power_magical, A);
        ShowEffect(main, m_actor);
    }
};
static const Registered<Skill_135> skill135(135);
