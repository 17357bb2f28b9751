#include "skills/BaseSkill.h"

// 火羽箭: makes the caster shoot burning arrows and raises his physical power.
class Skill_141 : public BaseSkill {
    void SkillInit() override {
        m_actor->attribute->projectileTypeID = Truncate(A);
        IncreaseAttribute(&FighterBattleAttribute::power_physical, B);
    }
};
static const Registered<Skill_141> skill141(141);
