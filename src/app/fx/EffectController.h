#pragma once
#include "app/fx/BaseEffect.h"

// The root component of a visual effect. It starts and stops the effect's parts, and returns the effect to its pool
// when it ends. Its times also count if nothing is drawn.
class EffectController : public Component {
public:
    using Action = BaseEffect::Action;

    // Set by the template. Times are in scaled seconds, or in real seconds with IgnoreTimeScale.
    float durationTime = -1;  // 0 or less: the effect doesn't end by itself
    float actTime = -1;       // time of the hit, from the start of the effect
    bool IgnoreTimeScale = false;
    bool dontPutInPool = false;
    bool autoHide = true;                 // returns to the pool at the end of durationTime
    bool lookAtTarget = false;            // turns towards the point before moving to it
    bool changeParent = false;            // becomes a child of the point and moves with it
    GameObject* mountPoint = nullptr;     // start point for projectiles of this effect
    std::vector<BaseEffect*> effectList;  // by default all parts on its object

    std::string effectName;  // requested name, used as key in the pool

    // Shows the effect at the given point; null: at its current position.
    void ShowAt(GameObject* showPoint, Action endHandle = {}, Action onActHandle = {});
    void ShowAt(const glm::vec3& position, const glm::quat& rotation, Action endHandle = {}, Action onActHandle = {});
    void StopShowWithReturn(
        Action onStopAction = {});  // the end handler isn't called; onStopAction is called after all parts have stopped
    void FadeOutAndHide();          // stops all parts, then returns to the pool
    void HideNoReturn();            // hides it at once without returning it to the pool
    void Reset();                   // stops all parts
    void StopAndReturn();

private:
    void Start(float seconds, Action action);
    void OnShowEnd();
    void OnPartStopped();

    Action showEndHandle;
    Action onStopComplete;
    int curStopEffectCnt = 0;
};
