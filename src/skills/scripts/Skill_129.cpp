#include "skills/BaseSkill.h"

// 同心兴汉: raises the caster's magical power and reduces physical damage to him, until one of three particular heroes
// on his side dies.
class Skill_129 : public BaseSkill {
    void SkillInit() override {
        const float growth = A;
        int& power = m_actor->attribute->power_magical;
        added = RoundHalfEven(growth * static_cast<float>(power));
        power += added;
        oath = KeepWhileAlive(ShowEffect(main, m_actor));
        ListenToOwner(CustomEventType::Fighter_underhurt, &Skill_129::OnHurt);
        Listen(CustomEventType::Fighter_dead, &Skill_129::OnDeath);
    }
    void OnHurt(HurtEventBody& hurt) {
        const float spared = B;
        if (oath && (hurt.hurtType == HurtType::NormalAttackHurt || hurt.hurtType == HurtType::PhysicalSkillHurt))
            hurt.hurtNum -= RoundHalfEven(spared * static_cast<float>(hurt.hurtNum));
    }
    void OnDeath(Fighter* fallen) {
        const int type = fallen->attribute->typeID;
        const bool isBrother = type == Truncate(C) || type == Truncate(D) || type == Truncate(E);
        if (!oath || !isBrother || fallen->initSide != m_actor->initSide) return;
        StopEffect(std::exchange(oath, nullptr));
        m_actor->attribute->power_magical -= added;
    }

    int added = 0;
    EffectController* oath = nullptr;  // effect that is shown while the bonus lasts; null afterwards
};
static const Registered<Skill_129> skill129(129);
