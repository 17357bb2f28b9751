#pragma once

#include <glm/vec2.hpp>

#include "platform/scene/GameObject.h"

// A tap, drag or swipe in the scene, outside the interface. Positions are in interface units.
struct Gesture {
    Ref<GameObject> object;  // object picked at the start of the gesture, or null
    glm::vec2 start{0};
    glm::vec2 position{0};  // current position of the finger
    glm::vec2 delta{0};     // movement since the handlers were last called
    bool isDrag = false;    // true for a drag that started on an object, even if that object was destroyed since
    float Distance() const;
    enum class Direction { None, Left, Right, Up, Down };
    Direction MainDirection() const;  // direction of `delta`, rounded to one of the four; None if the finger rests
};

// A drag starts on an object that can be picked, a swipe anywhere else.
struct Gestures {
    using List = HandlerList<const Gesture&>;
    static List& TapHandlers() { return s_taps; }  // raised even if no object was hit
    static List& DragStartHandlers() { return s_dragStarts; }
    static List& DragHandlers() { return s_drags; }
    static List& DragEndHandlers() { return s_dragEnds; }
    static List& SwipeStartHandlers() { return s_swipeStarts; }
    static List& SwipeHandlers() { return s_swipes; }
    static List& SwipeEndHandlers() { return s_swipeEnds; }

private:
    static inline List s_taps, s_dragStarts, s_drags, s_dragEnds, s_swipeStarts, s_swipes, s_swipeEnds;
};
