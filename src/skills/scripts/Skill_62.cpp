#include "skills/BaseSkill.h"

// 玉石俱焚: bursts when he falls, and all enemies burn.
class Skill_62 : public BaseSkill {
    void SkillInit() override { ListenToOwner(CustomEventType::Fighter_dead, &Skill_62::OnOwnDeath); }
    void OnOwnDeath() {
        Blast(m_actor->gameObject->Position(), Everywhere,
              [this](Fighter* enemy) { MagicalSkillHurtTarget(enemy, Level(A, B)); });
    }
};
static const Registered<Skill_62> skill62(62, CastAnimaType::SpecialAnima);
