#include "skills/BaseSkill.h"

// 吸星: drains health from the farthest enemy every second and heals the caster by the same amount.
class Skill_76 : public BaseSkill {
    void OnCastBegin() override {
        target = GetFarthestEnemy();
        LookAtTarget(target);
        const float share = ToPercent(C);
        drain =
            Truncate(share * static_cast<float>(m_actor->attribute->power_magical) + static_cast<float>(Level(A, B)));
        BaseSkill::OnCastBegin();
    }
    void OnCastAnimaLanuch() override {
        if (IsTargetValid(target)) KeepWhileCasting(ShowEffect(hit1, target));
        draining = StartRoutine(Drain());
    }
    Routine Drain() {
        const float seconds = D;
        for (float left = seconds; left > 0 && IsTargetValid(target); --left) {
            DebuffHurtTarget(target, drain);
            const auto heal = [this](Fighter* actor) { DirectHealTarget(actor, drain); };
            FlyEffectToTarget(main, m_actor, heal, target->hitPoint());
            co_await Seconds(1);
        }
        StopCastAnima();
    }
    void OnCastAnimaEnd() override {}
    void Deactive() override { draining.Stop(); }

    Fighter* target = nullptr;
    int drain = 0;  // health that the target loses per second
    RoutineHandle draining;
};
static const Registered<Skill_76> skill76(76, CastAnimaType::SpecialAnima);
