#include "skills/BaseSkill.h"

// 传令: only shows its effect. It was meant to reset cooldowns, which skills don't have.
class Skill_94 : public BaseSkill {
    void OnCastAnimaLanuch() override { ShowEffect(main, m_actor); }
};
static const Registered<Skill_94> skill94(94, CastAnimaType::SpecialAnima);
