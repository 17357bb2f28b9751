#include "skills/BaseSkill.h"
#include "skills/ChargeElect.h"

// 背水一战: restores full health and stores a charge for 以身殉国 (160), up to three; all but the last one also raise
// physical power.
class Skill_158 : public BaseSkill {
    void SkillInit() override {
        strength = m_actor->gameObject->GetOrAdd<ChargeElect>();
        strength->Init("xuli", 3);
    }
    void OnCastAnimaLanuch() override {
        DirectHealTarget(m_actor, m_actor->attribute->maxHp);
        strength->Charge();
        if (!strength->IsMax()) m_actor->attribute->power_physical += Level(A, B);
    }

    ChargeElect* strength = nullptr;
};
static const Registered<Skill_158> skill158(158, CastAnimaType::SpecialAnima);
