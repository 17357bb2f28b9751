/*
 * Start_Fight starts a coroutine that does the burning and Stage_Completed stops it, so nothing
 * burns between stages.
 */
#include "skills/BaseSkill.h"

// 烈焰甲: burns all nearby enemies at regular intervals.
class Skill_65 : public BaseSkill {
    void SkillInit() override {
        KeepWhileAlive(ShowEffect(main, m_actor));
        Listen(CustomEventType::Start_Fight, &Skill_65::Begin);
        Listen(CustomEventType::Stage_Completed, &Skill_65::End);
    }
    void Begin() {
        // A repeated Start_Fight leaves the running routine and its timing alone.
        if (!hurtRoutine.IsRunning()) hurtRoutine = StartRoutine(HurtPeriodically());
    }
    void End() { hurtRoutine.Stop(); }
    Routine HurtPeriodically() {
        const float interval = D, radius = C;
        while (true) {
            // The wait comes first, so the first damage falls one interval after the start of the
            // fight.
            co_await Seconds(interval);
            for (Fighter* enemy : GetEnemySurround(radius)) DebuffHurtTarget(enemy, Level(A, B), hit1);
        }
    }

    RoutineHandle hurtRoutine;
};
static const Registered<Skill_65> skill65(65, CastAnimaType::SpecialAnima);
