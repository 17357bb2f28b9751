#include "skills/BaseSkill.h"

// 小霸王: raises the caster's physical power with each of his first three kills in a battle.
class Skill_70 : public BaseSkill {
    void SkillInit() override { Listen(CustomEventType::Fighter_under_deadly_hurt, &Skill_70::OnDeadlyHurt); }
    void OnDeadlyHurt(HurtEventBody& hurt) {
        if (hurt.hurtFrom != m_actor || killCount == 3) return;
        ++killCount;
        m_actor->attribute->power_physical += Level(A, B);
        ShowBuffText(m_actor, BuffTextType::PowerIncrese);
    }

    int killCount = 0;
};
static const Registered<Skill_70> skill70(70, CastAnimaType::SpecialAnima);
