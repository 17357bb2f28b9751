/*
 * Slides its object along x with a position tween and calls a stored handler when the tween ends.
 */
#include "city/camera/MoveCameraToTarget.h"

#include <algorithm>
#include <glm/geometric.hpp>

#include "platform/ui/Tween.h"

void MoveCameraToTarget::MoveToWorldPoint(const glm::vec3& point, Handler<> onReach) {
    const glm::vec3 forward = gameObject->Forward();
    // Removes the part along the view direction, so that depth doesn't shift the goal: forward
    // (0.6, 0, 0.8) and point (10, 0, 5) give x = 10 - 0.6 * 10 = 4.
    float x = (point - forward * glm::dot(point, forward)).x;
    if (leftBound && rightBound) {
        // The bounds may be in either order, but std::clamp needs the lower one first.
        const auto [from, to] = std::minmax({leftBound->Position().x, rightBound->Position().x});
        x = std::clamp(x, from, to);
    }
    MoveToX(x, std::move(onReach));
}

void MoveCameraToTarget::MoveToCenter() {
    if (leftBound && rightBound) MoveToX((leftBound->Position().x + rightBound->Position().x) / 2, nullptr);
}

void MoveCameraToTarget::MoveToX(float x, Handler<> onReach) {
    onReachTarget = std::move(onReach);
    TweenPosition* tween =
        TweenPosition::Begin(gameObject, duration, {x, gameObject->localPosition.y, gameObject->localPosition.z});
    tween->onFinished.Clear();
    tween->onFinished.Add({this, &MoveCameraToTarget::OnArrival});
}

void MoveCameraToTarget::OnArrival() {
    // The field is emptied before the call, so a handler that starts another move doesn't lose the
    // new onReach.
    std::exchange(onReachTarget, nullptr)();
}
