#include "skills/BaseSkill.h"
#include "skills/ChargeElect.h"

// 以身殉国: hurts all enemies when the caster dies. The damage grows with the charges stored by skill 158 (背水一战).
class Skill_160 : public BaseSkill {
    void SkillInit() override { ListenToOwner(CustomEventType::Fighter_dead, &Skill_160::OnOwnDeath); }
    void OnOwnDeath() {
        const float damagePerCharge = C;
        auto* chargeCounter = m_actor->gameObject->Get<ChargeElect>();
        const auto charges = static_cast<float>(chargeCounter ? chargeCounter->Consume() : 0);
        const int hurt = RoundHalfEven((charges * damagePerCharge + 1) * static_cast<float>(Level(A, B)));
        Blast(m_actor->gameObject->Position(), UnlimitedRadius,
              [=, this](Fighter* enemy) { PhysicalSkillHurtTarget(enemy, hurt, hit1); });
    }
};
static const Registered<Skill_160> skill160(160);
