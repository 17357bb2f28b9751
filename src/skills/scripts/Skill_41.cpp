#include "skills/BaseSkill.h"

// 金刚不坏: reduces the damage that the caster takes from normal attacks and physical skills by 80%.
class Skill_41 : public BaseSkill {
    void SkillInit() override {
        MarkAsPassiveSkill();
        KeepWhileAlive(ShowEffect(main, m_actor));
        ListenToOwner(CustomEventType::Fighter_underhurt, &Skill_41::OnHurt);
    }
    void OnHurt(HurtEventBody& hurt) {
        constexpr float minusPercent = 0.8f;
        if (hurt.hurtType == HurtType::NormalAttackHurt || hurt.hurtType == HurtType::PhysicalSkillHurt)
            hurt.hurtNum -= Share(minusPercent, hurt.hurtNum);
    }
};
static const Registered<Skill_41> skill41(41);
