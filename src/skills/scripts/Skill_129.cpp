#include "skills/BaseSkill.h"

// 同心兴汉: raises the caster's magical power and reduces physical damage to him, until one of three particular heroes
// on his side dies.
class Skill_129 : public BaseSkill {
    void SkillInit() override {
        const float growth = A;
        int& power = m_actor->attribute->power_magical;
        addedMagicalPower = RoundHalfEven(growth * static_cast<float>(power));
        power += addedMagicalPower;
        oathEffect = KeepWhileAlive(ShowEffect(main, m_actor));
        ListenToOwner(CustomEventType::Fighter_underhurt, &Skill_129::OnHurt);
        Listen(CustomEventType::Fighter_dead, &Skill_129::OnDeath);
    }
    void OnHurt(HurtEventBody& hurt) {
        const float damageReduction = B;
        if (oathEffect && (hurt.hurtType == HurtType::NormalAttackHurt || hurt.hurtType == HurtType::PhysicalSkillHurt))
            hurt.hurtNum -= RoundHalfEven(damageReduction * static_cast<float>(hurt.hurtNum));
    }
    void OnDeath(Fighter* fallen) {
        const int type = fallen->attribute->typeID;
        const bool isOathBrother = type == Truncate(C) || type == Truncate(D) || type == Truncate(E);
        if (!oathEffect || !isOathBrother || fallen->initSide != m_actor->initSide) return;
        StopEffect(std::exchange(oathEffect, nullptr));
        m_actor->attribute->power_magical -= addedMagicalPower;
    }

    int addedMagicalPower = 0;
    EffectController* oathEffect = nullptr;  // effect that is shown while the bonus lasts; null afterwards
};
static const Registered<Skill_129> skill129(129);
