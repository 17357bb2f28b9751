#pragma once
#include "app/fx/BaseEffect.h"
#include "platform/field/EffectPlace.h"

// The root component of a visual effect. It starts and stops the effect's parts, and returns the effect to its pool
// when it ends. The times of its hit and its end don't depend on the parts, so they hold even if nothing is drawn.
class EffectController : public EffectPlace {
public:
    using Action = BaseEffect::Action;

    // Set by the template. Times are in scaled seconds, or in real seconds with IgnoreTimeScale.
    float durationTime = -1;  // 0 or less: the effect doesn't end by itself
    float actTime = -1;       // seconds from the start of the effect to its hit
    bool IgnoreTimeScale = false;
    bool dontPutInPool = false;
    bool autoHide = true;                 // returns to the pool at the end of durationTime
    bool lookAtTarget = false;            // ShowAt turns the effect towards its new position first
    bool changeParent = false;            // ShowAt makes the effect a child of showPoint, so that both move together
    GameObject* mountPoint = nullptr;     // start point for projectiles of this effect
    std::vector<BaseEffect*> effectList;  // parts of the effect; if empty, all parts on its object

    std::string effectName;  // requested name, used as key in the pool

    // Shows the effect at the given point; null: at its current position.
    void ShowAt(GameObject* showPoint, Action endHandle = {}, Action onActHandle = {});
    void ShowAt(const glm::vec3& position, const glm::quat& rotation, Action endHandle = {}, Action onActHandle = {});
    void StopShowWithReturn(Action onStopAction = {});  // stops all parts, then calls onStopAction instead of endHandle
    void FadeOutAndHide();                              // stops all parts, then returns the effect to the pool
    void HideNoReturn();                                // hides the effect at once without returning it to the pool
    void Reset();                                       // stops all parts; the effect doesn't return to the pool
    void StopAndReturn();

private:
    void CallAfterDelay(float seconds, Action action);
    void OnShowEnd();
    void OnPartStopped();

    Action showEndHandle;
    Action onStopComplete;
    int curStopEffectCnt = 0;
};
