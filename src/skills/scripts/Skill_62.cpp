/*
 * The owner's own death event sets off the damage, not a cast, and the blast spreads without limit
 * from where he stands then.
 */
#include "skills/BaseSkill.h"

// 玉石俱焚: hurts all enemies when the caster dies.
class Skill_62 : public BaseSkill {
    void SkillInit() override { ListenToOwner(CustomEventType::Fighter_dead, &Skill_62::OnOwnDeath); }
    void OnOwnDeath() {
        Blast(m_actor->gameObject->Position(), UnlimitedRadius,
              [this](Fighter* enemy) { MagicalSkillHurtTarget(enemy, Level(A, B)); });
    }
};
static const Registered<Skill_62> skill62(62, CastAnimaType::SpecialAnima);
