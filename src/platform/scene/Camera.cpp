/*
 * Projects world points to screen units and turns screen points back into rays with the same ratio
 * of tan(fieldOfView / 2) to HalfHeight, while OnEnable and OnDisable maintain the list, in order
 * of enabling, that Main and All read.
 */
#include "platform/scene/Camera.h"

#include <cmath>
#include <glm/trigonometric.hpp>

namespace {
constexpr float HalfHeight = 360;

std::vector<Camera*> s_activeCameras;

}  // namespace

const std::vector<Camera*>& Camera::All() {
    return s_activeCameras;
}

void Camera::OnEnable() {
    s_activeCameras.push_back(this);
}

void Camera::OnDisable() {
    std::erase(s_activeCameras, this);
}

Camera* Camera::Main() {
    for (Camera* camera : s_activeCameras) {
        if (camera->enabled && camera->layerMask == Collisions::AllLayers) return camera;
    }
    return nullptr;
}

// With fieldOfView 90 the tangent is 1, so at distance 10 a metre covers 360 / 10 = 36 units. A
// positive nearPlane keeps the divisor above zero when the distance is 0.
float Camera::UnitsPerMeter(float distance) const {
    return HalfHeight / (std::tan(glm::radians(fieldOfView) / 2) * std::max(distance, nearPlane));
}

glm::vec3 Camera::ToScreen(const glm::vec3& worldPoint) const {
    // Undoes only position and rotation, so the scale of the camera's object doesn't affect the
    // distance in z.
    const glm::vec3 pointInCameraSpace = gameObject->DirectionToLocal(worldPoint - gameObject->Position());
    const float unitsPerMeter = UnitsPerMeter(std::abs(pointInCameraSpace.z));
    return {pointInCameraSpace.x * unitsPerMeter, pointInCameraSpace.y * unitsPerMeter, pointInCameraSpace.z};
}

Ray Camera::ToRay(glm::vec2 screenPoint) const {
    const float slopePerUnit = std::tan(glm::radians(fieldOfView) / 2) / HalfHeight;
    const glm::vec3 pointInCameraSpace(screenPoint.x * slopePerUnit, screenPoint.y * slopePerUnit, 1);
    return {gameObject->Position(), glm::normalize(gameObject->DirectionToWorld(pointInCameraSpace))};
}
