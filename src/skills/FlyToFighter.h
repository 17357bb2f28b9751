#pragma once
#include <functional>

#include "platform/scene/Component.h"

// Moves an effect towards a moving point and calls a handler when it arrives.
class FlyToFighter : public Component {
public:
    using ReachHandler = std::function<void(GameObject*)>;  // the argument is the effect's object

    float flySpeed = 20;  // metres per second at game speed 1

    Ref<GameObject> initFrom;     // object from which the effect starts
    Ref<GameObject> targetPoint;  // point to follow; if it is destroyed, the effect flies to its last position
    Ref<GameObject> target;       // fighter to be hit on arrival

    // Starts the flight. A call during a flight replaces it; the previous onReach is then never called.
    void Lanuch(GameObject* startPoint, GameObject* endPoint, GameObject* targetObject, ReachHandler onReach,
                float gameSpeed);
    void StopFly();

private:
    Routine Fly();

    ReachHandler onReachTarget;
    float m_gameSpeed = 1;
    RoutineHandle m_flightRoutine;
};
