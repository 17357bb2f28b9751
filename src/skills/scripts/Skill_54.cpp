#include <glm/geometric.hpp>

#include "skills/BaseSkill.h"

// 伺机: strikes every nearby enemy who begins to cast.
class Skill_54 : public BaseSkill {
    bool CheckCanCast() override { return !desposed; }  // also while silenced, since casting only plays an animation
    void SkillInit() override { Listen(CustomEventType::Fighter_start_cast, &Skill_54::OnCast); }
    void OnCast(Fighter* caster) {
        if (!IsTargetValid(caster) || !IsEnemy(caster)) return;
        const float radius = C;
        const float distance = glm::distance(m_actor->gameObject->Position(), caster->gameObject->Position());
        if (distance > radius) return;
        PointEffectAtTarget(main, caster, [this](Fighter* enemy) { MagicalSkillHurtTarget(enemy, Level(A, B), hit1); });
    }
};
static const Registered<Skill_54> skill54(54, CastAnimaType::SpecialAnima);
