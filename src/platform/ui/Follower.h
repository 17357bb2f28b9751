#pragma once

#include "platform/scene/Camera.h"
#include "platform/scene/Component.h"

// Keeps its object over a target in the world, as a camera sees it.
class Follower : public Component {
public:
    Ref<GameObject> target;
    Ref<Camera> camera;         // the main one unless it is set
    glm::vec3 offset{0};        // from the target, in the world
    glm::vec2 screenOffset{0};  // and on the screen

    void Follow(GameObject* newTarget, Camera* newCamera = nullptr);  // is there at once
    void OnAnimate() override;
};
