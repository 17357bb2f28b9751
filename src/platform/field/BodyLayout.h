#pragma once

#include <glm/vec3.hpp>

class BodyRoot;

// Draws the bodies of a battle in a line, so that none covers another one's face or health bar. Melee attackers stand
// beside their targets where possible. Logical positions don't change.
namespace BodyLayout {

// Computes the separationOffset of all bodies, once per frame; further calls do nothing.
void Update();

// A melee attacker's way from his place in the line until he touches his target in the picture.
struct Lunge {
    glm::vec3 offset{0};
    float leapHeight = 0;  // height in metres at which he leaps over the bodies between them
};
Lunge ComputeLunge(const BodyRoot& attacker, const BodyRoot& target);

}  // namespace BodyLayout
