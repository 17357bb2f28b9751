#pragma once

#include <glm/vec3.hpp>

class BodyRoot;

// Draws the bodies of a battle in a line, so that none covers another one's face or health bar. Melee attackers stand
// beside their targets where possible. Bodies that have to pass others do so in front of them, below their faces in the
// picture: the space above belongs to health bars and numbers. Logical positions don't change.
namespace BodyLayout {

// Computes the separationOffset of all bodies, once per frame; further calls do nothing.
void Update();

// The way of a melee attacker from its place in the line until it touches its target in the picture.
struct Lunge {
    glm::vec3 offset{0};
    float passingDepth = 0;  // metres by which it is drawn below the bodies between them; 0 beside the target
};
Lunge ComputeLunge(const BodyRoot& attacker, const BodyRoot& target);

}  // namespace BodyLayout
