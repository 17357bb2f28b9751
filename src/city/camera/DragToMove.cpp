/*
 * Turns swipes and drags to the left or right into steps of the object along a straight line
 * towards one of two end points. Each gesture step sets the speed and the glide time from its
 * length and moves the object at once. The release starts the Glide routine, which repeats
 * MoveStep with a falling speed until the next gesture starts, the end is reached or the speed is
 * used up.
 */
#include "city/camera/DragToMove.h"

#include <algorithm>
#include <cmath>
#include <glm/geometric.hpp>

#include "platform/scene/Time.h"

void DragToMove::OnCreate() {
    for (Gestures::List* list : {&Gestures::SwipeStartHandlers(), &Gestures::DragStartHandlers()})
        list->Add({this, &DragToMove::OnGestureStart});
    for (Gestures::List* list : {&Gestures::SwipeHandlers(), &Gestures::DragHandlers()})
        list->Add({this, &DragToMove::OnGesture});
    for (Gestures::List* list : {&Gestures::SwipeEndHandlers(), &Gestures::DragEndHandlers()})
        list->Add({this, &DragToMove::OnGestureEnd});
}

void DragToMove::OnGesture(const Gesture& gesture) {
    const float dragDistance = glm::length(gesture.delta);
    // The speed is a distance per step, not per second. With the default factors a drag step of 50
    // units moves 1 metre and gives a smoothSlowTime of 2.5 s, which Glide cuts to 0.3 s.
    moveSpeed = moveSpeedFactor * dragDistance;
    smoothSlowTime = smoothFactor * dragDistance;
    m_lastMoveFrame = Time::Frame();
    MoveStep(gesture.MainDirection());
}

void DragToMove::OnGestureEnd(const Gesture& gesture) {
    constexpr int MaxFramesSinceMove = 3;  // the finger has stopped before the release: no inertia
    if (Time::Frame() - m_lastMoveFrame > MaxFramesSinceMove) return;
    StopRoutines("Glide");
    StartRoutine(Glide(gesture.MainDirection()), "Glide");
}

bool DragToMove::MoveStep(Gesture::Direction direction) {
    // Other directions count as not arrived, so a glide in them fades out without moving the
    // object.
    if (direction != Gesture::Direction::Right && direction != Gesture::Direction::Left) return true;
    const glm::vec3 goal = (direction == Gesture::Direction::Right ? startTransform : endTransform)->Position();
    const glm::vec3 remaining = goal - gameObject->Position();
    const float distance = glm::length(remaining);
    const bool hasArrived = distance <= moveSpeed || distance == 0;
    gameObject->SetPosition(hasArrived ? goal : gameObject->Position() + remaining / distance * moveSpeed);
    return !hasArrived;
}

// The speed decays like a critically damped spring.
Routine DragToMove::Glide(Gesture::Direction direction) {
    // The decay aims below zero so that the speed crosses zero after a finite time. Aimed at 0
    // itself, it would only come closer and closer.
    constexpr float RestSpeed = -0.1f;
    const float stiffness = 2 / std::clamp(smoothSlowTime, 0.01f, 0.3f);
    float speedChange = 0;
    if (m_lastMoveFrame == Time::Frame()) co_await NextFrame();  // the drag has already moved the object in this frame
    co_await NextFrame();
    while (moveSpeed > 0) {
        const float seconds = Time::Delta(), speedAboveRest = moveSpeed - RestSpeed,
                    springTerm = speedChange + stiffness * speedAboveRest;
        const float decay = std::exp(-stiffness * seconds);
        moveSpeed = RestSpeed + (speedAboveRest + springTerm * seconds) * decay;
        speedChange = (speedChange - stiffness * springTerm * seconds) * decay;
        if (moveSpeed <= 0 || !MoveStep(direction)) break;
        co_await NextFrame();
    }
    moveSpeed = 0;
}
