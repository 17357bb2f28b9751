#pragma once

#include "platform/ui/Layout.h"

// How a thing is placed and what it does with what it holds.
struct Arrangement {
    enum class Kind { Single, Row, Column, Stack } kind = Kind::Single;
    enum class Where {
        Apart,    // where code put it
        Flowing,  // after its neighbour
        Free,     // at a place of its own
        Pinned,   // to an edge or corner
        Cover,    // all over what it stands on
        Top,      // along its upper edge
        Corner,   // on its upper right corner
        Content   // of a scroll view: as long as it needs
    } where = Where::Apart;
    Flow flow;
    Align pin[2]{Align::Start, Align::Start};  // to the side and in height
    float margin = 0;
    glm::vec2 wanted{0};          // 0: by its content or by the room there is
    bool byText = false;          // a label as wide as its text
    bool grows[2]{false, false};  // a single thing that takes the room left, to the side and in height

    static Arrangement* Of(const GameObject* object);  // null without a widget, or if no layout placed it
};
