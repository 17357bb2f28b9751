#include "skills/BaseSkill.h"

// 死战不退: the caster survives the first deadly hit with 1 health and is invulnerable for a while after it.
class Skill_130 : public BaseSkill {
    void SkillInit() override { ListenToOwner(CustomEventType::Fighter_under_deadly_hurt, &Skill_130::OnDeadlyHurt); }
    void OnDeadlyHurt(HurtEventBody& hurt) {
        if (std::exchange(wasTriggered, true)) return;
        hurt.hurtNum = m_actor->attribute->curHp - 1;
        AddBaseBuffToTarget(
            m_actor, main, static_cast<float>(Level(A, B)), [](Fighter* actor) { actor->wudi = true; },
            [](Fighter* actor) { actor->wudi = false; });
    }

    bool wasTriggered = false;
};
static const Registered<Skill_130> skill130(130, CastAnimaType::NormalAnima2);
