#pragma once
#include <functional>

#include "platform/scene/Component.h"

// Lets an effect fly after a moving point and tells when it is there.
class FlyToFighter : public Component {
public:
    using ReachHandler = std::function<void(GameObject*)>;  // gets what flew

    float flySpeed = 20;  // metres a second, at game speed 1
    bool IgnoreTimeScale = false;

    Ref<GameObject> initFrom;     // where it started
    Ref<GameObject> targetPoint;  // what it follows; once that is gone, the place where it was last
    Ref<GameObject> target;       // whom it is meant for

    // Starts anew, also when it is still under way.
    void Lanuch(GameObject* startPoint, GameObject* endPoint, GameObject* targetObject, ReachHandler onReach,
                float gameSpeed);
    void StopFly();

private:
    Routine Fly();

    ReachHandler onReachTarget;
    float m_gameSpeed = 1;
    RoutineHandle m_flying;
};
