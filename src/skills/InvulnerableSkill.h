#pragma once
#include "skills/BaseSkill.h"

// Makes the caster invulnerable to damage from others, except for skills that kill at once.
class InvulnerableSkill : public BaseSkill {
protected:
    void SkillInit() override { ListenToOwner(CustomEventType::Fighter_underhurt, &InvulnerableSkill::OnHurt); }

private:
    void OnHurt(HurtEventBody& hurt) {
        if (hurt.hurtFrom == m_actor || hurt.hurtNum == 0) return;  // 0: another skill has absorbed the damage
        hurt.hurtNum = 0;
        ShowBuffText(m_actor, BuffTextType::Immune);
    }
};
