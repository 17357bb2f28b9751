#include "skills/BaseSkill.h"

// 文武相济: a bond between heroes that raises the caster's physical power and magical armour.
class Skill_134 : public BaseSkill {
    void SkillInit() override {
        IncreaseAttribute(&FighterBattleAttribute::power_physical, A);
        IncreaseAttribute(&FighterBattleAttribute::armor_magical, B);
        ShowMainOnceFighting();
    }
};
static const Registered<Skill_134> skill134(134);
