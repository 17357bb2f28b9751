#include "skills/FlyToFighter.h"

#include <algorithm>
#include <glm/geometric.hpp>

#include "platform/field/Body.h"
#include "platform/scene/Time.h"

void FlyToFighter::Lanuch(GameObject* startPoint, GameObject* endPoint, GameObject* targetObject, ReachHandler onReach,
                          float gameSpeed) {
    m_flying.Stop();
    initFrom = startPoint;
    targetPoint = endPoint;
    target = targetObject;
    onReachTarget = std::move(onReach);
    m_gameSpeed = gameSpeed;
    if (initFrom) gameObject->SetPosition(initFrom->Position());
    Body::ApplyDrawOffset(gameObject, startPoint, endPoint);
    gameObject->SetActive(true);
    m_flying = StartRoutine(Fly());
}

void FlyToFighter::StopFly() {
    m_flying.Stop();
    onReachTarget = nullptr;
}

Routine FlyToFighter::Fly() {
    constexpr float near = 0.1f;
    co_await NextFrame();
    glm::vec3 goal = targetPoint ? targetPoint->Position() : gameObject->Position();
    while (true) {
        if (targetPoint) {
            goal = targetPoint->Position();
            gameObject->LookAt(goal);
        }
        const float curDis = glm::distance(gameObject->Position(), goal);
        if (curDis <= near) break;
        const float time = IgnoreTimeScale ? Time::UnscaledDelta() : Time::Delta();
        gameObject->Translate({0, 0, std::min(flySpeed * time * m_gameSpeed, curDis)});
        co_await NextFrame();
    }
    if (const ReachHandler handler = std::exchange(onReachTarget, nullptr)) handler(gameObject);
}
