/*
 * Carries a buff from Init, which registers it with its owner, through Active, which applies it,
 * to Deactive, which unregisters, reverts and destroys it. A routine calls Deactive when a limited
 * duration runs out.
 */
#include "skills/buffs/BuffEntity.h"

#include "app/fx/EffectController.h"
#include "app/fx/EffectPool.h"
#include "battle/fighter/Fighter.h"

static constexpr float CheckInterval = 0.2f;

void BuffEntity::Init(Fighter* owner, std::string effectName, float seconds, GetFighter onStart, GetFighter onStop) {
    m_owner = owner;
    buffEffectName = std::move(effectName);
    duration = seconds;
    onActive = std::move(onStart);
    onDeactive = std::move(onStop);
    inFighterIndex = owner->AddBuff(this);
}

void BuffEntity::Active() {
    if (!buffEffectName.empty()) {
        buffEffect = EffectPool::GetEffect(buffEffectName);
        buffEffect->ShowAt(m_owner->gameObject, [this] { buffEffect = nullptr; });
    }
    // Set before the callbacks, so that one of them can already end the buff; the check below then
    // starts no timer.
    m_isActive = true;
    if (onActive) onActive(m_owner);
    ActiveLogic();
    if (m_isActive && duration > 0) StartRoutine(EndWhenExpired());
}

void BuffEntity::Deactive() {
    if (!std::exchange(m_isActive, false)) return;
    m_owner->RemoveBuff(inFighterIndex);
    if (EffectController* effect = std::exchange(buffEffect, nullptr); Exists(effect)) effect->StopShowWithReturn();
    DeactiveLogic();
    if (onDeactive) onDeactive(m_owner);
    Destroy(this);
}

void BuffEntity::AddDuration(float seconds) {
    if (m_isActive) duration += seconds;
}

Routine BuffEntity::EndWhenExpired() {
    // The duration is reread at each step, so AddDuration prolongs a running buff. It ends on
    // whole steps: 0.5 s takes three of them, about 0.6 s.
    while (duration > 0) {
        co_await Seconds(CheckInterval);
        duration -= CheckInterval;
    }
    Deactive();
}
