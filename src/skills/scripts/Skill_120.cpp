#include "skills/BaseSkill.h"

// 龟息: damage heals the caster for 7 seconds.
class Skill_120 : public BaseSkill {
    void OnCastAnimaLanuch() override {
        AddSheildToTarget(m_actor, "buffShield", 7, 100000, HurtType::None,
                          [](Fighter* actor, int absorbed) { DirectHealTarget(actor, absorbed); });
    }
};
static const Registered<Skill_120> skill120(120);
