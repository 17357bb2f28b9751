#include "skills/AttrSkill.h"

// 定心: magic does less to him.
class Skill_60 : public AttrSkill<&FighterBattleAttribute::resisitance_magical> {
    void SkillInit() override {
        AttrSkill::SkillInit();
        ShowBuffText(m_actor, BuffTextType::DefenceIncrese);
    }
};
static const Registered<Skill_60> skill60(60);
