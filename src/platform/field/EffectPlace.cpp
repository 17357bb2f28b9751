/*
 * PutBetween looks up the place that carries each point, and later calls ask these places again,
 * so the effect follows them while they move. The filled anchors select the case in OffsetAt: two
 * points mix their offsets, a single one on a place uses that place's offset, and otherwise the
 * ground offset applies.
 */
#include "platform/field/EffectPlace.h"

#include <algorithm>
#include <glm/geometric.hpp>

#include "platform/field/Body.h"

EffectPlace::Anchor EffectPlace::FindAnchor(GameObject* point) const {
    // Ignores this effect itself: if it were found above the point, OffsetAt would call itself
    // without end.
    return {.point = point, .place = FindOutermost(point, this)};
}

glm::vec3 EffectPlace::Anchor::DrawOffset() const {
    return place ? place->OffsetAt(point->Position()) : BodyRoot::GroundOffsetAt(point->Position());
}

void EffectPlace::PutBetween(GameObject* start, GameObject* end) {
    m_start = FindAnchor(start);
    m_end = FindAnchor(end);
    if (start) m_startPosition = start->Position();
}

glm::vec3 EffectPlace::OffsetAt(const glm::vec3& position) const {
    if (m_start.point && m_end.point) {
        const float coveredDistance = glm::distance(position, m_start.point->Position()),
                    remainingDistance = glm::distance(position, m_end.point->Position());
        // The share is 0 at the start and 1 at the end, also off the straight line: 3 metres from
        // the start and 1 from the end give 0.75. The lower limit avoids a division by zero where
        // both points coincide.
        return glm::mix(m_start.DrawOffset(), m_end.DrawOffset(),
                        coveredDistance / std::max(coveredDistance + remainingDistance, 0.01f));
    }
    // Adds the way that the point has gone since PutBetween, because the effect's own logical
    // position doesn't follow it.
    if (m_start.place && !m_end.point) return m_start.DrawOffset() + m_start.point->Position() - m_startPosition;
    return BodyRoot::GroundOffsetAt(position);
}

const Piece* EffectPlace::BodyPiece() const {
    return m_start.place && !m_end.point ? m_start.place->BodyPiece() : nullptr;
}

std::optional<std::pair<glm::vec3, glm::vec3>> EffectPlace::DrawnEnds() const {
    if (!m_start.point || !m_end.point) return {};
    return {{m_start.point->Position() + m_start.DrawOffset(), m_end.point->Position() + m_end.DrawOffset()}};
}
