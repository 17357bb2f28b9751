#include "skills/BaseSkill.h"

// 龟息: for 7 seconds, damage heals the caster instead of hurting him.
class Skill_120 : public BaseSkill {
    void OnCastAnimaLanuch() override {
        AddSheildToTarget(m_actor, "buffShield", 7, 100000, HurtType::None,
                          [](Fighter* actor, int absorbed) { DirectHealTarget(actor, absorbed); });
    }
};
static const Registered<Skill_120> skill120(120);
