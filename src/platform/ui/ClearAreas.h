#pragma once

#include <glm/vec2.hpp>

// Circles on the screen, such as the faces of fighters, that numbers and health bars of others shouldn't cover.
namespace ClearAreas {

struct Circle {
    glm::vec2 center{0};
    float radius = 0;
};

void Add(const Circle& circle);  // for this frame only

// Returns a circle of the last frame that a box would cover, or null.
const Circle* FindCovered(glm::vec2 boxCenter, glm::vec2 boxHalfSize);

}  // namespace ClearAreas
