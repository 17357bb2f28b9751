/*
 * Holds the casting steps of two kinds of skills with a target choice. The range skill creates a
 * circle, lets a user-side player drag it, and later acts on the fighters it has collected.
 */
#include "skills/legacy/ChooseTargetSkill.h"

#include "app/GameFactory.h"
#include "battle/flow/BattleManager.h"
#include "platform/ui/Gestures.h"
#include "skills/legacy/TargetChooser.h"

void PointSkill::StartCast() {
    LookAtTarget(pointTarget);
    CastWithoutCutIn();
}

FighterList RangeSkill::StartChooseTarget() {
    m_targetCircle = GameFactory::CreateTargetChooseCircle();
    m_targetCircle->gameObject->SetPosition(m_actor->gameObject->Position());
    m_targetCircle->onFighterEnter = [this](Fighter* fighter) { OnTargetEnter(fighter); };
    m_targetCircle->onFighterLeave = [this](Fighter* fighter) { OnTargetLeave(fighter); };
    m_targetCircle->Init(8, Opposite(m_actor->initSide));
    // Other casters get no gesture handlers, so their circle stays where it was created, at the
    // caster.
    if (m_actor->IsOnUserSide()) {
        Gestures::DragHandlers().Add({this, &RangeSkill::OnDrag});
        Gestures::DragEndHandlers().Add({this, &RangeSkill::OnDragEnd});
    }
    // The list is empty because the targets come from the circle, in ActOnAllTarget.
    return {};
}

void RangeSkill::OnDrag(const Gesture& drag) {
    m_targetCircle->gameObject->SetPosition(BattleManager::instance()->GetTargetChoosePlaneInsert(drag.position));
}

void RangeSkill::Deactive() {
    Gestures::DragHandlers().Remove({this, &RangeSkill::OnDrag});
    Gestures::DragEndHandlers().Remove({this, &RangeSkill::OnDragEnd});
    // Settled only hides the circle and freezes its list, so ActOnAllTarget can still read it
    // before destroying it.
    if (Exists(m_targetCircle)) m_targetCircle->Settled();
    LordSkill::Deactive();
}

void RangeSkill::ActOnAllTarget() {
    if (!Exists(m_targetCircle)) return;
    for (Fighter* fighter : m_targetCircle->FightersInside())
        if (IsTargetValid(fighter)) ActOnTarget(fighter);
    Destroy(m_targetCircle->gameObject);
}
