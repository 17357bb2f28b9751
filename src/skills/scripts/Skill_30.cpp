/*
 * Shows an effect whose callback starts the ride, while the collider on that effect reports the
 * objects it hits and damages the enemies among them. The ride is a routine that moves the caster
 * frame by frame and then stops the cast; Deactive restores what StartRide changed.
 */
#include <array>
#include <glm/geometric.hpp>

#include "app/fx/EffectController.h"
#include "battle/fighter/FighterView.h"
#include "skills/BaseSkill.h"
#include "skills/ColliderObj.h"

// 七进七出: the caster rides to the farthest enemy and back, and strikes each enemy in his way in both directions.
class Skill_30 : public BaseSkill {
    void OnCastAnimaLanuch() override {
        EffectController* chargeEffect = KeepWhileCasting(ShowEffect(main, m_actor, [this] { StartRide(); }));
        bladeCollider = chargeEffect->Get<ColliderObj>();
        // Without a collider the ride can still take place, but it strikes no one.
        if (!bladeCollider) return;
        bladeCollider->StartAct([this](GameObject* hitObject) {
            auto* fighter = hitObject->FindInAncestors<Fighter>();
            if (fighter && IsEnemy(fighter)) PhysicalSkillHurtTarget(fighter, Level(A, B), hit1);
        });
    }
    void StartRide() {
        // The effect's callback may come after the cast has ended.
        if (!isCasting) return;
        const Fighter* farthest = GetFarthestEnemy();
        if (!IsTargetValid(farthest)) {
            StopCastAnima();
            return;
        }
        m_actor->view->SetCanCollide(false);
        m_actor->Get<BodyRoot>()->isCharging = true;
        // Both positions are copied here, so the ride heads for where the enemy stood, even if he
        // moves or dies.
        rideRoutine = StartRoutine(RideThereAndBack(farthest->gameObject->Position(), m_actor->gameObject->Position()));
    }
    Routine RideThereAndBack(glm::vec3 enemyPosition, glm::vec3 startPosition) {
        const std::array<glm::vec3, 2> destinations = {enemyPosition, startPosition};
        for (const glm::vec3& destination : destinations) {
            for (int i = 0; i < 2; ++i) co_await NextFrame();  // waits until the blade has hit enemies near the caster
            // Arrival means within 1 unit, since movement in steps may never match the point
            // exactly.
            while (glm::distance(m_actor->gameObject->Position(), destination) > 1) {
                m_actor->view->MoveToPointWithoutCollide(destination, 15);
                co_await NextFrame();
            }
            if (Exists(bladeCollider)) bladeCollider->Restart();
        }
        StopCastAnima();
    }
    void OnCastAnimaEnd() override {}
    // Stops the routine first, so that it can't move the caster once collisions are back on.
    void Deactive() override {
        rideRoutine.Stop();
        m_actor->view->SetCanCollide(true);
        m_actor->Get<BodyRoot>()->isCharging = false;
    }

    ColliderObj* bladeCollider = nullptr;
    RoutineHandle rideRoutine;
};
static const Registered<Skill_30> skill30(30, CastAnimaType::SpecialAnima);
