/*
 * Runs an effect from start to end: ShowAt places and activates it, starts its parts and sets
 * timers for the hit and the end. FadeOutAndHide asks the parts to stop and counts their reports
 * in OnPartStopped. Once the count matches effectList, StopAndReturn calls the stop action, hides
 * the object and hands it to EffectPool.
 */
#include "app/fx/EffectController.h"

#include "app/EngineUtils.h"
#include "app/GameFactory.h"
#include "app/fx/EffectPool.h"

void EffectController::ShowAt(GameObject* showPoint, Action endHandle, Action onActHandle) {
    if (Exists(showPoint)) {
        // Turns before the move below, so the direction runs from the old position to showPoint.
        if (lookAtTarget) gameObject->LookAt(showPoint->Position());
        if (changeParent) gameObject->SetParent(showPoint);
    } else {
        showPoint = gameObject;
    }
    gameObject->localScale = glm::vec3(1);
    ShowAt(showPoint->Position(), showPoint->Rotation(), std::move(endHandle), std::move(onActHandle));
    PutAt(showPoint);
}

void EffectController::ShowAt(const glm::vec3& position, const glm::quat& rotation, Action endHandle,
                              Action onActHandle) {
    PutOnGround();
    gameObject->SetPosition(position);
    gameObject->SetRotation(rotation);
    gameObject->SetActive(true);
    if (effectList.empty()) effectList = gameObject->GetAll<BaseEffect>();
    for (BaseEffect* part : effectList) {
        if (!Exists(part)) continue;
        part->IgnoreTimeScale = IgnoreTimeScale;
        part->StartShow();
    }
    if (onActHandle) CallAfterDelay(actTime, std::move(onActHandle));
    if (endHandle) showEndHandle = std::move(endHandle);
    if (durationTime > 0) CallAfterDelay(durationTime, [this] { OnShowEnd(); });
}

void EffectController::CallAfterDelay(float seconds, Action action) {
    StartRoutine(IgnoreTimeScale ? EngineUtils::DelayExcuteIgnoreTimeScale(seconds, std::move(action))
                                 : EngineUtils::TimeCountDown(seconds, std::move(action)));
}

void EffectController::OnShowEnd() {
    // Calls a copy, because the handler may itself call StopShowWithReturn, which clears
    // showEndHandle.
    if (const Action handle = showEndHandle) handle();
    if (!autoHide) return;
    showEndHandle = nullptr;
    onStopComplete = nullptr;
    FadeOutAndHide();
}

void EffectController::StopShowWithReturn(Action onStopAction) {
    showEndHandle = nullptr;
    onStopComplete = std::move(onStopAction);
    FadeOutAndHide();
}

void EffectController::FadeOutAndHide() {
    if (effectList.empty()) {
        StopAndReturn();
        return;
    }
    curStopEffectCnt = 0;  // restarts the count of stopped parts, in case an earlier call still waits for some
    for (BaseEffect* part : std::vector(effectList)) {
        if (Exists(part)) {
            part->StopShow([this] { OnPartStopped(); });
        } else {
            // A destroyed part can't report, so it counts as stopped here: with three parts, one
            // of them gone, the count still reaches 3.
            OnPartStopped();
        }
    }
}

void EffectController::OnPartStopped() {
    if (++curStopEffectCnt != std::ssize(effectList)) return;
    curStopEffectCnt = 0;
    StopAndReturn();
}

void EffectController::HideNoReturn() {
    StopAllRoutines();
    gameObject->SetActive(false);
}

void EffectController::Reset() {
    for (BaseEffect* part : effectList) {
        if (Exists(part)) part->StopShow({});
    }
}

void EffectController::StopAndReturn() {
    // Cleared before the call, so the action runs once and may set a new one. The return to the
    // pool comes last, since it may destroy the object.
    if (const Action action = std::exchange(onStopComplete, nullptr)) action();
    gameObject->SetActive(false);
    EffectPool::ReturnEffect(this);
}

EffectController* GameFactory::CreateEffect(const std::string& effectName) {
    GameObject* object = CreateObjectOrPlaceholder(EffectFolder, effectName, EffectPool::NullEffect);
    auto* effect = object ? object->Get<EffectController>() : nullptr;
    // The placeholder gets the requested name too, so it goes back to the pool under that name.
    if (effect) effect->effectName = effectName;
    return effect;
}
