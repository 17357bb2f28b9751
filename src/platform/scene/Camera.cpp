#include "platform/scene/Camera.h"

#include <cmath>
#include <glm/trigonometric.hpp>

namespace {
constexpr float HalfHeight = 360;

std::vector<Camera*>& Active() {
    static std::vector<Camera*> active;
    return active;
}

}  // namespace

const std::vector<Camera*>& Camera::All() {
    return Active();
}

void Camera::OnEnable() {
    Active().push_back(this);
}

void Camera::OnDisable() {
    std::erase(Active(), this);
}

Camera* Camera::Main() {
    for (Camera* camera : Active()) {
        if (camera->enabled && camera->layers == Collisions::AllLayers) return camera;
    }
    return nullptr;
}

float Camera::UnitsPerMeter(float distance) const {
    return HalfHeight / (std::tan(glm::radians(fieldOfView) / 2) * std::max(distance, nearest));
}

glm::vec3 Camera::ToScreen(const glm::vec3& worldPoint) const {
    const glm::vec3 seen = gameObject->DirectionToLocal(worldPoint - gameObject->Position());
    const float units = UnitsPerMeter(std::abs(seen.z));
    return {seen.x * units, seen.y * units, seen.z};
}

Ray Camera::ToRay(glm::vec2 screenPoint) const {
    const float slope = std::tan(glm::radians(fieldOfView) / 2) / HalfHeight;
    const glm::vec3 seen(screenPoint.x * slope, screenPoint.y * slope, 1);
    return {gameObject->Position(), glm::normalize(gameObject->DirectionToWorld(seen))};
}
