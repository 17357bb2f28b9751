#pragma once
#include "skills/BaseSkill.h"

// Invulnerable to damage from others. Skills that kill at once still work.
class InvulnerableSkill : public BaseSkill {
protected:
    void SkillInit() override { ListenToOwner(CustomEventType::Fighter_underhurt, &InvulnerableSkill::OnHurt); }

private:
    void OnHurt(HurtEventBody& hurt) {
        if (hurt.hurtFrom == m_actor || hurt.hurtNum == 0)
            return;  // already handled by another skill of this kind: show the text only once
        hurt.hurtNum = 0;
        ShowBuffText(m_actor, BuffTextType::Immune);
    }
};
