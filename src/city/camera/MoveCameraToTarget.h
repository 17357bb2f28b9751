#pragma once

#include "platform/scene/Component.h"

// Moves a camera sideways until a point of the world is in its centre.
class MoveCameraToTarget : public Component {
public:
    // Limits of the movement.
    GameObject* leftBound = nullptr;
    GameObject* rightBound = nullptr;
    float duration = 0.5f;

    void MoveToWorldPoint(const glm::vec3& point, Handler<> onReach);  // onReach is called once, on arrival
    void MoveToCenter();                                               // to the middle between leftBound and rightBound

private:
    void MoveToX(float x, Handler<> onReach);
    void OnArrival();
    Handler<> onReachTarget;
};
