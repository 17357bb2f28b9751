/*
 * Turns objects, either by the player's drag with a routine that brings them back after the
 * release, or in each frame towards a target or a camera.
 */
#include "city/camera/Sights.h"

#include <cmath>

#include "platform/scene/Time.h"

void DragToRotate::OnStart() {
    m_restRotation = gameObject->localRotation;
    Gestures::DragHandlers().Add({this, &DragToRotate::OnDrag});
    Gestures::DragEndHandlers().Add({this, &DragToRotate::OnDragEnd});
}

void DragToRotate::OnDrag(const Gesture& gesture) {
    if (gesture.object != gameObject) return;
    StopRoutines("TurnBack");
    // Multiplying from the left turns the object about its parent's vertical axis, however it is
    // tilted. One unit of drag is one degree.
    gameObject->localRotation =
        glm::angleAxis(glm::radians(-gesture.delta.x), glm::vec3(0, 1, 0)) * gameObject->localRotation;
}

void DragToRotate::OnDragEnd(const Gesture& gesture) {
    if (gesture.object == gameObject) StartRoutine(TurnBack(), "TurnBack");
}

Routine DragToRotate::TurnBack() {
    const float minRestCosine =
        std::cos(glm::radians(0.5f));  // ends the turn within half a degree of the rest position
    float turnFraction = 0;
    // The dot product is the cosine of half the angle between the rotations. Its sign is dropped
    // because q and -q are the same rotation.
    while (std::abs(glm::dot(gameObject->localRotation, m_restRotation)) < minRestCosine) {
        // The growing fraction applies to the angle that is left: three frames of 0.1 s leave 0.9
        // * 0.8 * 0.7, about half of it. From one second on the fraction is 1, which ends the
        // turn.
        turnFraction += Time::Delta();
        gameObject->localRotation = glm::slerp(gameObject->localRotation, m_restRotation, std::min(turnFraction, 1.0f));
        co_await NextFrame();
    }
    gameObject->localRotation = m_restRotation;
}

void TargetCamera::OnFrame() {
    if (followTarget && Exists(target)) gameObject->LookAt(target->Position());
}

void BillBoardRotation::OnFrame() {
    const Camera* camera = cameraToLookAt ? cameraToLookAt.Get() : Camera::Main();
    if (camera) gameObject->LookAt(camera->gameObject->Position());
}
