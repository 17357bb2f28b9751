/*
 * Waits for the caster's own death event, then sets off one blast without a radius limit at the
 * place where he fell.
 */
#include "skills/BaseSkill.h"

// 同归于尽: hurts all enemies when the caster dies.
class Skill_171 : public BaseSkill {
    void SkillInit() override { ListenToOwner(CustomEventType::Fighter_dead, &Skill_171::OnOwnDeath); }
    void OnOwnDeath() {
        Blast(m_actor->gameObject->Position(), UnlimitedRadius,
              [this](Fighter* enemy) { PhysicalSkillHurtTarget(enemy, Level(A, B), hit1); });
    }
};
static const Registered<Skill_171> skill171(171);
