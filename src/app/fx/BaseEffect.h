#pragma once
#include <functional>

#include "platform/scene/Component.h"

// A part of a visual effect. Its controller starts all parts when the effect is shown, and puts the effect away when
// all have reported that they stopped.
class BaseEffect : public Component {
public:
    using Action = std::function<void()>;

    bool IgnoreTimeScale = false;  // as its controller says, at every show
    float delay = 0;               // unscaled seconds before it starts, for the parts that wait

    virtual void StartShow() {}
    virtual void StopShow(Action onStopAction) {
        if (onStopAction) onStopAction();
    }
    virtual void Reset() {}

protected:
    void StartDelayed(Action start);  // after the delay, at once without one

    Action stopAction;  // of a part that takes its time to stop
};
