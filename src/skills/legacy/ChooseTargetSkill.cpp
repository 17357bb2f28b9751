#include "skills/legacy/ChooseTargetSkill.h"

#include "app/GameFactory.h"
#include "battle/flow/BattleManager.h"
#include "platform/ui/Gestures.h"
#include "skills/legacy/TargetChooser.h"

void PointSkill::StartCast() {
    LookAtTarget(pointTarget);
    CastUsually();
}

FighterList RangeSkill::StartChooseTarget() {
    m_circle = GameFactory::CreateTargetChooseCircle();
    m_circle->gameObject->SetPosition(m_actor->gameObject->Position());
    m_circle->onEnter = [this](Fighter* fighter) { OnTargetEnter(fighter); };
    m_circle->onLeave = [this](Fighter* fighter) { OnTargetLeave(fighter); };
    m_circle->Init(8, Opposite(m_actor->initSide));
    if (m_actor->IsOnUserSide()) {
        Gestures::Drag().Add({this, &RangeSkill::OnDrag});
        Gestures::DragEnd().Add({this, &RangeSkill::OnDragEnd});
    }
    return {};
}

void RangeSkill::OnDrag(const Gesture& drag) {
    m_circle->gameObject->SetPosition(BattleManager::instance()->GetTargetChoosePlaneInsert(drag.place));
}

void RangeSkill::Deactive() {
    Gestures::Drag().Remove({this, &RangeSkill::OnDrag});
    Gestures::DragEnd().Remove({this, &RangeSkill::OnDragEnd});
    if (Exists(m_circle)) m_circle->Settled();
    LordSkill::Deactive();
}

void RangeSkill::ActOnAllTarget() {
    if (!Exists(m_circle)) return;
    for (Fighter* fighter : m_circle->Inside())
        if (IsTargetValid(fighter)) ActOnTarget(fighter);
    Destroy(m_circle->gameObject);
}
