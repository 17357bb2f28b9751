#pragma once

#include "platform/scene/Component.h"
#include "platform/ui/Gestures.h"

// Slides its object between two points under the player's finger, and lets it glide on when the finger is lifted.
class DragToMove : public Component {
public:
    GameObject* startTransform = nullptr;  // where it goes when the finger moves to the right
    GameObject* endTransform = nullptr;
    float smoothFactor = 0.05f;     // seconds of gliding for each unit of the last movement
    float moveSpeedFactor = 0.02f;  // metres for each unit

private:
    void OnCreate() override;
    void OnGestureStart(const Gesture&) { StopRoutines("Glide"); }
    void OnGesture(const Gesture& gesture);
    void OnGestureEnd(const Gesture& gesture);
    bool Move(Gesture::Direction direction);  // false at the end of its way
    Routine Glide(Gesture::Direction direction);

    float moveSpeed = 0;
    float smoothSlowTime = 0;
    int64_t m_moved = 0;  // the frame after which the finger moved it last
};
