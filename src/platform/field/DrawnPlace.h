#pragma once

#include <glm/vec3.hpp>

#include "platform/scene/Component.h"

class Piece;

// Decides where renderers are drawn: fighters are drawn side by side, and everything else has to be where they are.
// Renderers use the outermost DrawnPlace above them. Those without one, such as scenery, are drawn at their own
// positions.
class DrawnPlace : public Component {
public:
    // Offset from a logical position to the one at which it is drawn.
    virtual glm::vec3 OffsetAt(const glm::vec3& position) const = 0;
    // The direction in which a body is drawn that logically faces this way: it turns to the drawn body of its opponent.
    virtual glm::vec3 ToDrawnDirection(const glm::vec3& direction) const { return direction; }
    // The visible piece of the body to which the renderers belong, or null.
    virtual const Piece* BodyPiece() const { return nullptr; }

    // The outermost place among the object and its ancestors, or null.
    static DrawnPlace* FindOutermost(const GameObject* object, const DrawnPlace* ignored = nullptr);
};
