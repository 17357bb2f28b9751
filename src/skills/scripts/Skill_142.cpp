#include "skills/BaseSkill.h"

// 铜墙铁壁: raises the caster's physical and magical armour for the whole battle.
class Skill_142 : public BaseSkill {
    void SkillInit() override {
        Grow(&FighterBattleAttribute::armor_physical, A);
        Grow(&FighterBattleAttribute::armor_magical, B);
        ShowEffect(main, m_actor);
    }
};
static const Registered<Skill_142> skill142(142);
