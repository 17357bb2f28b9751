#pragma once

#include <glm/vec2.hpp>

#include "platform/scene/GameObject.h"

// What the player does where no interface is. Places are in the interface's units.
struct Gesture {
    Ref<GameObject> object;  // picked where it began, or none
    glm::vec2 start{0};
    glm::vec2 place{0};    // now
    glm::vec2 step{0};     // since the last call
    bool dragged = false;  // began on an object, which may be gone by now
    float Length() const;
    enum class Direction { None, Left, Right, Up, Down };
    Direction Main() const;  // of the whole way
};

// A drag began on an object that can be picked, a swipe anywhere else.
struct Gestures {
    using List = HandlerList<const Gesture&>;
    static List& Tap();  // also where nothing is picked
    static List& DragStart();
    static List& Drag();
    static List& DragEnd();
    static List& SwipeStart();
    static List& Swipe();
    static List& SwipeEnd();
};
