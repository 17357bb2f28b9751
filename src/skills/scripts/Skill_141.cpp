#include "skills/BaseSkill.h"

// 火羽箭: shoots burning arrows, and shoots harder.
class Skill_141 : public BaseSkill {
    void SkillInit() override {
        FighterBattleAttribute& own = *m_actor->attribute;
        own.projectileTypeID = Truncate(A);
        own.power_physical += Share(B, own.power_physical);
    }
};
static const Registered<Skill_141> skill141(141);
