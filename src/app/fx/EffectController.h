#pragma once
#include "app/fx/BaseEffect.h"

// A visual effect: it stands on the root of an effect's template, beside the parts that are seen and heard. It tells
// when the effect acts and when it ends, whether or not anything is drawn, and goes back to its pool by itself.
class EffectController : public Component {
public:
    using Action = BaseEffect::Action;

    // Set by the template. Times are seconds of the game, or real ones with IgnoreTimeScale.
    float durationTime = -1;  // 0 or less: it never ends by itself
    float actTime = -1;       // when it acts, from its start
    bool IgnoreTimeScale = false;
    bool dontPutInPool = false;
    bool autoHide = true;                 // stops and goes back to the pool when it ends by itself
    bool lookAtTarget = false;            // turns to the point before it goes there
    bool changeParent = false;            // stays with the point
    GameObject* mountPoint = nullptr;     // where what flies from it starts
    std::vector<BaseEffect*> effectList;  // all parts on its object unless set

    std::string effectName;  // as it was asked for; its key in the pool

    // At a point, or where it is when there is none.
    void ShowAt(GameObject* showPoint, Action endHandle = {}, Action onActHandle = {});
    void ShowAt(const glm::vec3& position, const glm::quat& rotation, Action endHandle = {}, Action onActHandle = {});
    void StopShowWithReturn(Action onStopAction = {});  // the end handler is dropped; the action runs when all is over
    void FadeOutAndHide();                              // lets every part stop, then goes back to the pool
    void HideNoReturn();                                // disappears at once and stays with its owner
    void Reset();                                       // every part stops
    void StopAndReturn();

private:
    void Start(float seconds, Action action);
    void OnShowEnd();
    void OnPartStopped();

    Action showEndHandle;
    Action onStopComplete;
    int curStopEffectCnt = 0;
};
