#include "skills/BaseSkill.h"

// 同仇敌忾: the bond makes him strike harder.
class Skill_131 : public BaseSkill {
    void SkillInit() override {
        Grow(&FighterBattleAttribute::power_physical, A);
        ShowEffect(main, m_actor);
    }
};
static const Registered<Skill_131> skill131(131);
