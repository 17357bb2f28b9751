#pragma once
#include <functional>

#include "platform/scene/Component.h"

// One part of a visual effect. The EffectController starts all parts, and returns the effect to its pool when every
// part has called its stop handler.
class BaseEffect : public Component {
public:
    using Action = std::function<void()>;

    bool IgnoreTimeScale = false;  // set by the controller each time the effect is shown
    float delay = 0;               // unscaled seconds until the part starts; some kinds of parts ignore it

    virtual void StartShow() {}
    virtual void StopShow(Action onStopAction) {
        if (onStopAction) onStopAction();
    }
    virtual void Reset() {}

protected:
    void StartAfterDelay(Action start);  // calls start after the delay, or immediately if there is none

    Action stopAction;  // to be called once the part has stopped, for parts that take time to stop
};
