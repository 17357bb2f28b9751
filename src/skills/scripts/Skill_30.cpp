#include <array>
#include <glm/geometric.hpp>

#include "app/fx/EffectController.h"
#include "battle/fighter/FighterView.h"
#include "skills/BaseSkill.h"
#include "skills/ColliderObj.h"

// 七进七出: the caster rides to the farthest enemy and back, and strikes each enemy in his way in both directions.
class Skill_30 : public BaseSkill {
    void OnCastAnimaLanuch() override {
        EffectController* charge = KeepWhileCasting(ShowEffect(main, m_actor, [this] { Ride(); }));
        blade = charge->Get<ColliderObj>();
        if (!blade) return;
        blade->StartAct([this](GameObject* touched) {
            auto* fighter = touched->GetAbove<Fighter>();
            if (fighter && IsEnemy(fighter)) PhysicalSkillHurtTarget(fighter, Level(A, B), hit1);
        });
    }
    void Ride() {
        if (!isCasting) return;
        const Fighter* farthest = GetFarthestEnemy();
        if (!IsTargetValid(farthest)) {
            StopCastAnima();
            return;
        }
        m_actor->view->SetCanCollide(false);
        Piece& piece = *m_actor->view->body.piece;
        piece.passes = true;
        piece.toward = farthest->view->body.piece;
        riding = StartRoutine(RideTo(farthest->gameObject->Position(), m_actor->gameObject->Position()));
    }
    Routine RideTo(glm::vec3 goal, glm::vec3 home) {
        const std::array<glm::vec3, 2> ways = {goal, home};
        for (const glm::vec3& end : ways) {
            for (int i = 0; i < 2; ++i) co_await NextFrame();  // waits until the blade has hit enemies near the caster
            while (glm::distance(m_actor->gameObject->Position(), end) > 1) {
                m_actor->view->MoveToPointWithoutCollide(end, 15);
                co_await NextFrame();
            }
            if (Exists(blade)) blade->Restart();
            m_actor->view->body.piece->toward = nullptr;
        }
        StopCastAnima();
    }
    void OnCastAnimaEnd() override {}
    void Deactive() override {
        riding.Stop();
        m_actor->view->SetCanCollide(true);
        m_actor->view->body.piece->passes = false;
    }

    ColliderObj* blade = nullptr;
    RoutineHandle riding;
};
static const Registered<Skill_30> skill30(30, CastAnimaType::SpecialAnima);
