#include "city/camera/MoveCameraToTarget.h"

#include <algorithm>
#include <glm/geometric.hpp>

#include "platform/ui/Tween.h"

void MoveCameraToTarget::MoveToWorldPoint(const glm::vec3& point, Handler<> onReach) {
    const glm::vec3 ahead = gameObject->Forward();
    float x = (point - ahead * glm::dot(point, ahead)).x;
    if (leftBound && rightBound) {
        const auto [from, to] = std::minmax({leftBound->Position().x, rightBound->Position().x});
        x = std::clamp(x, from, to);
    }
    MoveTo(x, std::move(onReach));
}

void MoveCameraToTarget::MoveBack() {
    if (leftBound && rightBound) MoveTo((leftBound->Position().x + rightBound->Position().x) / 2, nullptr);
}

void MoveCameraToTarget::MoveTo(float x, Handler<> onReach) {
    onReachTarget = std::move(onReach);
    TweenPosition* tween =
        TweenPosition::Begin(gameObject, duration, {x, gameObject->localPosition.y, gameObject->localPosition.z});
    tween->onFinished.Clear();
    tween->onFinished.Add({this, &MoveCameraToTarget::Reach});
}

void MoveCameraToTarget::Reach() {
    std::exchange(onReachTarget, nullptr)();
}
