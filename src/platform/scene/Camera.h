#pragma once

#include <glm/vec2.hpp>

#include "platform/scene/Component.h"
#include "platform/scene/Touching.h"

// Looks along the forward direction of its object. Places on the screen are in the interface's units: 1280 x 720, the
// origin in the middle, y upward.
class Camera : public Component {
public:
    static Camera* Main();                     // the first active and enabled camera that draws all layers
    static const std::vector<Camera*>& All();  // that are active
    bool Shows(int layer) const { return enabled && IsActive() && layers >> (layer & 31) & 1; }

    bool enabled = true;
    float fieldOfView = 40;  // degrees, from top to bottom
    float nearest = 0.1f;
    unsigned layers = Touching::AllLayers;  // one that an effect brings may draw a single layer

    // x and y on the screen, z the distance ahead; behind the camera z is negative.
    glm::vec3 ToScreen(const glm::vec3& worldPoint) const;
    Ray ToRay(glm::vec2 screenPoint) const;
    float UnitsPerMeter(float distance) const;  // how large a thing appears

    void OnEnable() override;
    void OnDisable() override;
};
