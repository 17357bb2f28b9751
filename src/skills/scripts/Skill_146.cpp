#include "skills/BaseSkill.h"

// 珠联璧合: his magic is stronger.
class Skill_146 : public BaseSkill {
    void SkillInit() override {
        Grow(&FighterBattleAttribute::power_magical, A);
        ShowEffect(main, m_actor);
    }
};
static const Registered<Skill_146> skill146(146);
