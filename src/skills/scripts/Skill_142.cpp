#include "skills/BaseSkill.h"

// 铜墙铁壁: both his armours are stronger.
class Skill_142 : public BaseSkill {
    void SkillInit() override {
        FighterBattleAttribute& own = *m_actor->attribute;
        own.armor_physical += Share(A, own.armor_physical);
        own.armor_magical += Share(B, own.armor_magical);
        ShowEffect(main, m_actor);
    }
};
static const Registered<Skill_142> skill142(142);
