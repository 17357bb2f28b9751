#pragma once

#include "platform/scene/Camera.h"
#include "platform/scene/Component.h"

// Keeps its object over a target in the world, as a camera sees it, and hides it while no camera does.
class Follower : public Component {
public:
    Ref<GameObject> target;
    Ref<Camera> camera;         // the main one or else one that shows the target's layer, unless it is set
    glm::vec3 offset{0};        // from the target, in the world
    glm::vec2 screenOffset{0};  // and on the screen

    void Follow(GameObject* newTarget, Camera* newCamera = nullptr);  // is there at once
    void OnAnimate() override;

private:
    void SetHidden(bool value);

    std::optional<float> m_alpha;  // that it had before it was hidden
};
