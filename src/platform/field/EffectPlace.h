#pragma once

#include <optional>
#include <utility>

#include "platform/field/DrawnPlace.h"

// Base of effects and projectiles. Says where they are drawn, which depends on what they belong to:
//   - a point of a body: they follow the drawn body, also in a lunge
//   - two points: they fly or reach from one drawn body to the other
//   - a place on the ground: they are moved as the bodies around it are
class EffectPlace : public DrawnPlace {
public:
    void PutAt(GameObject* point) { PutBetween(point, nullptr); }
    void PutBetween(GameObject* start, GameObject* end);
    void PutOnGround() { PutBetween(nullptr, nullptr); }

    glm::vec3 OffsetAt(const glm::vec3& position) const override;
    const Piece* BodyPiece() const override;
    // The drawn positions of both points; empty if it wasn't put between two, or if one was destroyed.
    std::optional<std::pair<glm::vec3, glm::vec3>> DrawnEnds() const;

private:
    struct Anchor {
        Ref<GameObject> point;
        Ref<DrawnPlace> place;  // the body that contains the point, or another effect; null on the ground

        glm::vec3 DrawOffset() const;
    };
    Anchor FindAnchor(GameObject* point) const;

    Anchor m_start, m_end;
    glm::vec3 m_startPosition{0};  // logical position of m_start.point when the effect was put there
};
