#include <glm/geometric.hpp>

#include "skills/BaseSkill.h"

// 伺机: waits for enemies nearby to begin a cast, and strikes them then.
class Skill_54 : public BaseSkill {
    bool CheckCanCast() override { return !desposed; }  // even while he is silenced; it is a clip and no more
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
