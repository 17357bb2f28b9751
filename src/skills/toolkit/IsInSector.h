#pragma once
#include <algorithm>
#include <cmath>
#include <glm/geometric.hpp>
#include <glm/trigonometric.hpp>

#include "battle/fighter/Fighter.h"

// Whether target is inside a sector in front of center; degrees is the angle to each side.
inline bool IsInSector(const Fighter* center, const Fighter* target, float degrees) {
    const glm::vec3 offset = target->gameObject->Position() - center->gameObject->Position();
    const float length = glm::length(offset);
    if (length == 0) return true;
    const float cosine = glm::dot(center->gameObject->Forward(), offset) / length;
    return glm::degrees(std::acos(std::clamp(cosine, -1.0f, 1.0f))) <= degrees;
}
