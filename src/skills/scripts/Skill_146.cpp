#include "skills/BaseSkill.h"

// 珠联璧合: his magic is stronger.
class Skill_146 : public BaseSkill {
    void SkillInit() override {
        FighterBattleAttribute& own = *m_actor->attribute;
        own.power_magical += Share(A, own.power_magical);
        ShowEffect(main, m_actor);
    }
};
static const Registered<Skill_146> skill146(146);
