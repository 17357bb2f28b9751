/*
 * Reacts to battle events and collisions with camera movement, shaking and a trigger on the field.
 * A stage start slides the camera to the next z coordinate, a critical hit runs the shake effect,
 * and a fighter who touches the trigger before being registered is announced by an event.
 */
#include "battle/flow/BattleCamera.h"

#include <glm/geometric.hpp>

#include "app/EventManager.h"
#include "battle/fighter/Fighter.h"
#include "battle/flow/BattleManager.h"
#include "battle/flow/BattleSceneConfig.h"
#include "platform/scene/Camera.h"
#include "platform/ui/Tween.h"

void BattleCamerMove::Init() {
    EventManager::AddEventListener(CustomEventType::Stage_Start, {this, &BattleCamerMove::OnStageStart});
}

void BattleCamerMove::OnStageStart() {
    // Once the list is used up, the camera stays where it is for the remaining stages.
    if (index >= zOffsetList.size()) return;
    const glm::vec3 from = gameObject->localPosition;
    move->from = from;
    move->to = {from.x, from.y, zOffsetList[index++]};
    // A distance of 30 at speed 10 takes 3 seconds divided by GameSpeed.
    move->seconds = glm::distance(from, move->to) / (speed * BattleManager::GameSpeed);
    move->Restart();
}

void CameraShakeEffect::StartShow() {
    StartAfterDelay([this] { Shake(); });
}

void CameraShakeEffect::Shake() {
    const BattleManager* battle = BattleManager::instance();
    const Camera* camera = Camera::Main();
    GameObject* shakenObject = target ? target : camera ? camera->gameObject : nullptr;
    if (shakeTime <= 0 || !shakenObject || !battle) return;
    // All shake effects of an object share one tween, so that the object always returns to its initial rotation.
    auto* tween = shakenObject->GetOrAdd<TweenRotation>();
    // Starts from the configured rotation, not the current one, which may be in the middle of
    // another shake.
    tween->from = battle->sceneConfig->cameraInitRot;
    tween->to = tween->from + shakeAmount;
    tween->seconds = shakeTime;
    tween->ease = Tween::Ease::Shake;
    tween->Restart();
}

void CritShake::Init() {
    EventManager::AddEventListener(CustomEventType::Fighter_crit_hurt, {this, &CritShake::OnCrit});
}

void AirWall::OnOverlap(GameObject* other) {
    auto* fighter = other->Get<Fighter>();
    // Once Register has set the flag, touching the trigger again sends nothing.
    if (fighter && fighter->isInit && fighter->isInBattle && !fighter->registered)
        EventManager::DispatchEvent(BaseEventBody(CustomEventType::Fighter_Hit_BattleTrigger, fighter));
}
