/*
 * Picks the weakest enemy once, at the start of the cast, then sends a projectile at him when the
 * charge effect's actTime has passed. Its arrival decides between a kill and damage.
 */
#include "skills/ExecuteSkill.h"

#include "app/EngineUtils.h"
#include "app/fx/EffectController.h"

void ExecuteSkill::OnCastBegin() {
    m_target = GetWeakestEnmey();
    LookAtTarget(m_target);
    m_chargeEffect = KeepWhileCasting(ShowEffect(cast, m_actor));
    m_projectileRoutine =
        StartRoutine(EngineUtils::TimeCountDown(m_chargeEffect->actTime, [this] { SendProjectile(); }));
}

void ExecuteSkill::SendProjectile() {
    FlyEffectToTarget(
        main, m_target, [this](Fighter* victim) { Strike(victim); }, m_chargeEffect->mountPoint);
}

void ExecuteSkill::Strike(Fighter* victim) {
    const float triggerPercent = ToPercent(C), upPercent = ToPercent(D), healthFraction = TargetCurHpPercent(victim);
    ShowEffect(hit1, victim);
    if (healthFraction <= triggerPercent) {
        KillTarget(victim);
    } else {
        // With healthFraction 0.6 and upPercent 0.5 the factor is 0.4 * 0.5 + 1 = 1.2, so a base
        // of 100 becomes 120.
        PhysicalSkillHurtTarget(
            victim, RoundHalfEven(((1 - healthFraction) * upPercent + 1) * static_cast<float>(Level(A, B))));
    }
}
