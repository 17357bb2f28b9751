/*
 * The start of the cast picks the victim and fixes the amount per second, and the launch starts a
 * coroutine that drains him until the time is up or he is no longer valid. That coroutine ends the
 * cast itself, and Deactive stops it if it is still running.
 */
#include "skills/BaseSkill.h"

// 吸星: drains health from the farthest enemy every second and heals the caster by the same amount.
class Skill_76 : public BaseSkill {
    void OnCastBegin() override {
        target = GetFarthestEnemy();
        LookAtTarget(target);
        const float powerFraction = ToPercent(C);
        drainedHealthPerSecond = Truncate(powerFraction * static_cast<float>(m_actor->attribute->power_magical) +
                                          static_cast<float>(Level(A, B)));
        BaseSkill::OnCastBegin();
    }
    void OnCastAnimaLanuch() override {
        if (IsTargetValid(target)) KeepWhileCasting(ShowEffect(hit1, target));
        drainRoutine = StartRoutine(DrainPeriodically());
    }
    Routine DrainPeriodically() {
        const float seconds = D;
        // With D = 2.5 the counter runs 2.5, 1.5, 0.5, so he is hit three times, the first at
        // once.
        for (float secondsLeft = seconds; secondsLeft > 0 && IsTargetValid(target); --secondsLeft) {
            DebuffHurtTarget(target, drainedHealthPerSecond);
            const auto heal = [this](Fighter* actor) { DirectHealTarget(actor, drainedHealthPerSecond); };
            FlyEffectToTarget(main, m_actor, heal, target->hitPoint());
            co_await Seconds(1);
        }
        StopCastAnima();
    }
    // The end of the animation does nothing here, as the drain calls StopCastAnima when it is
    // done.
    void OnCastAnimaEnd() override {}
    void Deactive() override { drainRoutine.Stop(); }

    Fighter* target = nullptr;
    int drainedHealthPerSecond = 0;  // health that the target loses per second
    RoutineHandle drainRoutine;
};
static const Registered<Skill_76> skill76(76, CastAnimaType::SpecialAnima);
