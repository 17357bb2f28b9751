#include "skills/ExecuteSkill.h"

#include "app/EngineUtils.h"
#include "app/fx/EffectController.h"

void ExecuteSkill::OnCastBegin() {
    m_target = GetWeakestEnmey();
    LookAtTarget(m_target);
    m_gathering = KeepWhileCasting(ShowEffect(cast, m_actor));
    m_sending = StartRoutine(EngineUtils::DelayExcuteIgnoreTimeScale(m_gathering->actTime, [this] { Send(); }));
}

void ExecuteSkill::Send() {
    FlyEffectToTarget(
        main, m_target, [this](Fighter* victim) { Strike(victim); }, m_gathering->mountPoint);
}

void ExecuteSkill::Strike(Fighter* victim) {
    const float triggerPercent = ToPercent(C), upPercent = ToPercent(D), health = TargetCurHpPercent(victim);
    ShowEffect(hit1, victim);
    if (health <= triggerPercent) {
        KillTarget(victim);
    } else {
        PhysicalSkillHurtTarget(victim,
                                RoundHalfEven(((1 - health) * upPercent + 1) * static_cast<float>(Level(A, B))));
    }
}
