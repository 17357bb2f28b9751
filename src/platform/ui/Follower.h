#pragma once

#include <optional>

#include "platform/scene/Component.h"

// Keeps its object above a target in the scene, as seen by the main camera or else by another one that shows the
// target's layer, and hides it if no camera does.
class Follower : public Component {
public:
    Ref<GameObject> target;
    glm::vec3 offset{0};        // offset from the target in world space
    glm::vec2 screenOffset{0};  // additional offset in interface units

    void Follow(GameObject* newTarget);  // updates the position immediately
    void OnCreate() override;
    void OnAnimate() override;

private:
    void SetHidden(bool value);

    std::optional<float> m_alphaBeforeHiding;  // alpha of the widget before it was hidden
};
