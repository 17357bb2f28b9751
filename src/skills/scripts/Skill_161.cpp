#include "skills/BaseSkill.h"

// 遍体鳞伤: for a while, reflects a part of the damage that the caster takes from normal attacks.
class Skill_161 : public BaseSkill {
    void SkillInit() override { ListenToOwner(CustomEventType::Fighter_curHp_minus, &Skill_161::OnHurt); }
    void OnCastAnimaLanuch() override {
        const float seconds = C;
        AddBaseBuffToTarget(
            m_actor, {}, seconds, [this](Fighter*) { ++activeCastCount; }, [this](Fighter*) { --activeCastCount; });
    }
    void OnHurt(HurtEventBody& hurt) {
        if (activeCastCount == 0 || hurt.hurtType != HurtType::NormalAttackHurt) return;
        const int reflectedDamage = Share(A + B * static_cast<float>(level()), hurt.hurtNum);
        ShowEffect(main, m_actor);
        hurt.hurtNum -= reflectedDamage;
        PhysicalSkillHurtTarget(hurt.hurtFrom, reflectedDamage, hit1);
    }

    int activeCastCount = 0;  // number of casts whose effect is still active; they may overlap
};
static const Registered<Skill_161> skill161(161, CastAnimaType::SpecialAnima);
