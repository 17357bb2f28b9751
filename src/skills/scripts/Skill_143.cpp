#include "skills/BaseSkill.h"

// 以战养战: heals the caster by a part of all damage that he deals. For one particular hero it also adds resistance to
// crowd control.
class Skill_143 : public BaseSkill {
    void SkillInit() override {
        const int preferredFighterType = Truncate(B);
        const float immunity = ToPercent(C);
        if (m_actor->attribute->typeID == preferredFighterType) AddImmuneProb(m_actor, immunity);
        ShowMainOnceFighting();
        Listen(CustomEventType::Fighter_underhurt, &Skill_143::OnHurt);
    }
    void OnHurt(HurtEventBody& hurt) {
        const float lifestealFraction = A;
        if (hurt.hurtFrom == m_actor) DirectHealTarget(m_actor, Share(lifestealFraction, hurt.hurtNum));
    }
};
static const Registered<Skill_143> skill143(143);
