#include "city/camera/DragToMove.h"

#include <algorithm>
#include <cmath>
#include <glm/geometric.hpp>

#include "platform/scene/Time.h"

void DragToMove::OnCreate() {
    for (Gestures::List* list : {&Gestures::SwipeStart(), &Gestures::DragStart()})
        list->Add({this, &DragToMove::OnGestureStart});
    for (Gestures::List* list : {&Gestures::Swipe(), &Gestures::Drag()}) list->Add({this, &DragToMove::OnGesture});
    for (Gestures::List* list : {&Gestures::SwipeEnd(), &Gestures::DragEnd()})
        list->Add({this, &DragToMove::OnGestureEnd});
}

void DragToMove::OnGesture(const Gesture& gesture) {
    const float way = glm::length(gesture.step);
    moveSpeed = moveSpeedFactor * way;
    smoothSlowTime = smoothFactor * way;
    m_moved = Time::Frame();
    Move(gesture.Main());
}

void DragToMove::OnGestureEnd(const Gesture& gesture) {
    constexpr int FramesAtRest = 3;  // the finger has stopped before the release: no inertia
    if (Time::Frame() - m_moved > FramesAtRest) return;
    StopRoutines("Glide");
    StartRoutine(Glide(gesture.Main()), "Glide");
}

bool DragToMove::Move(Gesture::Direction direction) {
    if (direction != Gesture::Direction::Right && direction != Gesture::Direction::Left) return true;
    const glm::vec3 goal = (direction == Gesture::Direction::Right ? startTransform : endTransform)->Position();
    const glm::vec3 left = goal - gameObject->Position();
    const float distance = glm::length(left);
    const bool isThere = distance <= moveSpeed || distance == 0;
    gameObject->SetPosition(isThere ? goal : gameObject->Position() + left / distance * moveSpeed);
    return !isThere;
}

// The speed decays like a critically damped spring.
Routine DragToMove::Glide(Gesture::Direction direction) {
    constexpr float Rest = -0.1f;
    const float stiffness = 2 / std::clamp(smoothSlowTime, 0.01f, 0.3f);
    float change = 0;
    if (m_moved == Time::Frame()) co_await NextFrame();  // the drag has already moved the object in this frame
    co_await NextFrame();
    while (moveSpeed > 0) {
        const float seconds = Time::Delta(), away = moveSpeed - Rest, pull = change + stiffness * away;
        const float fading = std::exp(-stiffness * seconds);
        moveSpeed = Rest + (away + pull * seconds) * fading;
        change = (change - stiffness * pull * seconds) * fading;
        if (moveSpeed <= 0 || !Move(direction)) break;
        co_await NextFrame();
    }
    moveSpeed = 0;
}
