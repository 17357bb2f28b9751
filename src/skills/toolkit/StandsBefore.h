#pragma once
#include <algorithm>
#include <cmath>
#include <glm/geometric.hpp>
#include <glm/trigonometric.hpp>

#include "battle/fighter/Fighter.h"

// Whether somebody stands before another, at most so many degrees to either side of where that one looks.
inline bool StandsBefore(const Fighter* center, const Fighter* target, float degrees) {
    const glm::vec3 way = target->gameObject->Position() - center->gameObject->Position();
    const float length = glm::length(way);
    if (length == 0) return true;
    const float cosine = glm::dot(center->gameObject->Forward(), way) / length;
    return glm::degrees(std::acos(std::clamp(cosine, -1.0f, 1.0f))) <= degrees;
}
