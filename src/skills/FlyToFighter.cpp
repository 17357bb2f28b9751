/*
 * Moves an effect frame by frame towards a point that may itself move. Lanuch stores the ends and
 * the handler and starts Fly, which calls the handler on arrival; StopFly ends the flight without
 * calling it.
 */
#include "skills/FlyToFighter.h"

#include <algorithm>
#include <glm/geometric.hpp>

#include "platform/field/EffectPlace.h"
#include "platform/scene/Time.h"

void FlyToFighter::Lanuch(GameObject* startPoint, GameObject* endPoint, GameObject* targetObject, ReachHandler onReach,
                          float gameSpeed) {
    m_flightRoutine.Stop();
    initFrom = startPoint;
    targetPoint = endPoint;
    target = targetObject;
    onReachTarget = std::move(onReach);
    m_gameSpeed = gameSpeed;
    if (initFrom) gameObject->SetPosition(initFrom->Position());
    if (auto* place = gameObject->FindInAncestors<EffectPlace>()) place->PutBetween(startPoint, endPoint);
    gameObject->SetActive(true);
    m_flightRoutine = StartRoutine(Fly());
}

void FlyToFighter::StopFly() {
    m_flightRoutine.Stop();
    onReachTarget = nullptr;
}

Routine FlyToFighter::Fly() {
    constexpr float arrivalDistance = 0.1f;
    co_await NextFrame();
    // Without a target point the effect's own position is the goal, so it arrives after one frame.
    glm::vec3 targetPosition = targetPoint ? targetPoint->Position() : gameObject->Position();
    while (true) {
        if (targetPoint) {
            targetPosition = targetPoint->Position();
            gameObject->LookAt(targetPosition);
        }
        const float curDis = glm::distance(gameObject->Position(), targetPosition);
        if (curDis <= arrivalDistance) break;
        // The cap at the remaining distance prevents overshooting: speed 20 in a 0.05 s frame
        // gives a step of 1, but only 0.4 if that is all that is left.
        gameObject->Translate({0, 0, std::min(flySpeed * Time::Delta() * m_gameSpeed, curDis)});
        co_await NextFrame();
    }
    if (const ReachHandler handler = std::exchange(onReachTarget, nullptr)) handler(gameObject);
}
