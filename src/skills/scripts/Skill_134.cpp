#include "skills/BaseSkill.h"

// 文武相济: the bonus of a bond between heroes, which raises physical power and magical armour.
class Skill_134 : public BaseSkill {
    void SkillInit() override {
        Grow(&FighterBattleAttribute::power_physical, A);
        Grow(&FighterBattleAttribute::armor_magical, B);
        ShowEffect(main, m_actor);
    }
};
static const Registered<Skill_134> skill134(134);
