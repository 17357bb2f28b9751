#include "skills/BaseSkill.h"
#include "skills/ChargeElect.h"

// 背水一战: restores the caster's full health and stores a charge for skill 160 (以身殉国), up to three. A cast that
// leaves fewer than three charges also raises his physical power.
class Skill_158 : public BaseSkill {
    void SkillInit() override {
        chargeCounter = m_actor->gameObject->GetOrAdd<ChargeElect>();
        chargeCounter->Init("xuli", 3);
    }
    void OnCastAnimaLanuch() override {
        DirectHealTarget(m_actor, m_actor->attribute->maxHp);
        chargeCounter->Charge();
        if (!chargeCounter->IsMax()) m_actor->attribute->power_physical += Level(A, B);
    }

    ChargeElect* chargeCounter = nullptr;
};
static const Registered<Skill_158> skill158(158, CastAnimaType::SpecialAnima);
