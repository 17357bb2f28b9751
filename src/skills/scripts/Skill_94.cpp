#include "skills/BaseSkill.h"

// 传令: calls his side to order. No skill has to wait for its next cast, so nothing else comes of it.
class Skill_94 : public BaseSkill {
    void OnCastAnimaLanuch() override { ShowEffect(main, m_actor); }
};
static const Registered<Skill_94> skill94(94, CastAnimaType::SpecialAnima);
