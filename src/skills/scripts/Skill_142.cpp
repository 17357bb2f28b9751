#include "skills/BaseSkill.h"

// 铜墙铁壁: raises the caster's physical and magical armour for the whole battle.
class Skill_142 : public BaseSkill {
    void SkillInit() override {
        IncreaseAttribute(&FighterBattleAttribute::armor_physical, A);
        IncreaseAttribute(&FighterBattleAttribute::armor_magical, B);
        ShowMainOnceFighting();
    }
};
static const Registered<Skill_142> skill142(142);
