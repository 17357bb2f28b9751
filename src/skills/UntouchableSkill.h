#pragma once
#include "skills/BaseSkill.h"

// Nobody but himself can hurt him. What kills at once still does.
class UntouchableSkill : public BaseSkill {
protected:
    void SkillInit() override { ListenToOwner(CustomEventType::Fighter_underhurt, &UntouchableSkill::OnHurt); }

private:
    void OnHurt(HurtEventBody& hurt) {
        if (hurt.hurtFrom == m_actor || hurt.hurtNum == 0) return;  // who has two such skills says so once
        hurt.hurtNum = 0;
        ShowBuffText(m_actor, BuffTextType::Immune);
    }
};
