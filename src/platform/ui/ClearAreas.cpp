/*
 * Collects circles during a frame and answers queries from the list of the frame before. Two lists
 * take turns, so a query doesn't depend on whether it comes before or after the calls of Add in
 * its frame.
 */
#include "platform/ui/ClearAreas.h"

#include <glm/common.hpp>
#include <glm/geometric.hpp>
#include <utility>
#include <vector>

#include "platform/scene/Time.h"

namespace {

struct FrameCircles {
    int64_t frame = -1;
    std::vector<ClearAreas::Circle> circles;
};
FrameCircles currentCircles, previousCircles;

}  // namespace

void ClearAreas::Add(const Circle& circle) {
    // The first circle of a frame turns the current list into the previous one and reuses the
    // older list.
    if (currentCircles.frame != Time::Frame()) {
        std::swap(currentCircles, previousCircles);
        currentCircles.frame = Time::Frame();
        currentCircles.circles.clear();
    }
    currentCircles.circles.push_back(circle);
}

const ClearAreas::Circle* ClearAreas::FindCovered(glm::vec2 boxCenter, glm::vec2 boxHalfSize) {
    constexpr float CoveredFraction = 0.85f;  // the rim may be covered
    // The circles of this frame may not be complete yet.
    const FrameCircles& lastFrame = currentCircles.frame == Time::Frame() ? previousCircles : currentCircles;
    // If nothing was added in the last frame, the newer list is older than that and must not be
    // used.
    if (lastFrame.frame != Time::Frame() - 1) return nullptr;
    for (const Circle& circle : lastFrame.circles) {
        // The distance from the circle's centre to the box, 0 inside it. A centre 50 to the right
        // of a box with half width 30 is 20 away: a radius of 30 counts as covered (25.5), a
        // radius of 20 doesn't (17).
        const glm::vec2 distance = glm::max(glm::abs(circle.center - boxCenter) - boxHalfSize, glm::vec2(0));
        if (glm::length(distance) < CoveredFraction * circle.radius) return &circle;
    }
    return nullptr;
}
