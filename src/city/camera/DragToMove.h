#pragma once

#include "platform/scene/Component.h"
#include "platform/ui/Gestures.h"

// Moves its object between two points by dragging, with inertia after the release.
class DragToMove : public Component {
public:
    GameObject* startTransform = nullptr;  // position at the end of a drag to the right
    GameObject* endTransform = nullptr;
    float smoothFactor = 0.05f;     // seconds of inertia per interface unit of the last drag step
    float moveSpeedFactor = 0.02f;  // metres moved per interface unit of the drag

private:
    void OnCreate() override;
    void OnGestureStart(const Gesture&) { StopRoutines("Glide"); }
    void OnGesture(const Gesture& gesture);
    void OnGestureEnd(const Gesture& gesture);
    bool MoveStep(Gesture::Direction direction);  // returns false if the object is already at the end
    Routine Glide(Gesture::Direction direction);

    float moveSpeed = 0;
    float smoothSlowTime = 0;
    int64_t m_lastMoveFrame = 0;
};
