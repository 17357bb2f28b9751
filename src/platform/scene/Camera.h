#pragma once

#include <glm/vec2.hpp>

#include "platform/scene/Collisions.h"
#include "platform/scene/Component.h"

// Looks along the forward direction of its object. Screen coordinates are in interface units, with the origin in the
// centre and y upwards.
class Camera : public Component {
public:
    static Camera* Main();                     // the first active camera that draws all layers
    static const std::vector<Camera*>& All();  // all active cameras
    bool Shows(int layer) const { return enabled && IsActive() && layerMask >> (layer & 31) & 1; }

    bool enabled = true;
    float fieldOfView = 40;  // vertical, in degrees
    float nearPlane = 0.1f;
    unsigned layerMask = Collisions::AllLayers;  // a close-up camera may only draw some layers

    // Returns x and y on the screen, and the distance as z, which is negative behind the camera.
    glm::vec3 ToScreen(const glm::vec3& worldPoint) const;
    Ray ToRay(glm::vec2 screenPoint) const;
    float UnitsPerMeter(float distance) const;  // interface units per metre at this distance from the camera

    void OnEnable() override;
    void OnDisable() override;
};
