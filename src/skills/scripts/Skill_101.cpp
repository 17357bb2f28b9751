#include "skills/AttrSkill.h"

// 嗜血: raises the caster's lifesteal for the whole battle.
class Skill_101 : public AttrSkill<&FighterBattleAttribute::suck_blood> {
    void SkillInit() override {
        AttrSkill::SkillInit();
        MarkAsPassiveSkill();
    }
};
static const Registered<Skill_101> skill101(101, CastAnimaType::SpecialAnima);
