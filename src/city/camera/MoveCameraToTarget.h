#pragma once

#include "platform/scene/Component.h"

// Glides a camera sideways until a point of the world lies before it.
class MoveCameraToTarget : public Component {
public:
    // How far it goes, as places in the world.
    GameObject* leftBound = nullptr;
    GameObject* rightBound = nullptr;
    float duration = 0.5f;

    void MoveToWorldPoint(const glm::vec3& point, Handler<> onReach);  // called once, on arrival

private:
    void Reach();
    Handler<> onReachTarget;
};
