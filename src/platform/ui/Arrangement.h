#pragma once

#include "platform/ui/Layout.h"
#include "platform/ui/Screen.h"

// How the layout positions a widget and its children.
struct Arrangement {
    enum class Where {
        Apart,    // positioned by the code
        Flowing,  // placed after its neighbour in the row or column
        Free,     // keeps its position in the parent, or its distance to an edge of the screen
        Area,     // between two corners, whose coordinates can be those of the screen's edges
        Pinned,   // at an edge or corner of its parent
        Cover,    // fills its parent
        Top,      // along the upper edge of its parent
        Corner,   // at the upper right corner of its parent
        Content   // the content of a scroll view: as large as necessary
    } where = Where::Apart;
    bool isPlaced = false;  // whether the layout sets the position; otherwise it belongs to the code
    bool byText = false;    // for labels: as wide as the text
    // Requested size, which can be Screen::Full; 0: depends on the content or on the available space.
    glm::vec2 wanted{0};
    // State after the last arrangement. If something differs from it, the widget is arranged again. This is checked in
    // each frame, so these fields share a cache line with those above.
    struct {
        glm::vec2 place{0}, size{0};
        uint64_t content = 0;
    } last;

    enum class Kind { Single, Row, Column, Stack } kind = Kind::Single;
    Flow flow;
    Align pin[2]{Align::Middle, Align::Middle};  // the edge to which a pinned or free widget belongs
    glm::vec2 from{0}, to{0};                    // lower left and upper right corner of an area on a 16:9 screen
    glm::vec2 outward{0};                        // how far a free widget was moved towards its edge of the screen
    float margin = 0;
    bool grows[2]{false, false};  // takes the remaining width or height

    bool IsAsScreen(int axis) const { return wanted[axis] == Screen::Full; }
    bool IsWholeScreen() const { return IsAsScreen(0) && IsAsScreen(1); }
    float Wanted(int axis) const { return IsAsScreen(axis) ? Screen::Size()[axis] : wanted[axis]; }

    static Arrangement* Of(const GameObject* object);  // null if the object has no widget or wasn't placed by a layout

    // Arranges everything visible that has changed since the last call. It is called before the interface is drawn or
    // searched, so changes don't have to be reported.
    static void Update(const std::vector<GameObject*>& roots);

    // For containers that arrange their rows themselves:
    static void Arrange(GameObject* object);  // arranges an object and everything below it, also if it is hidden
    static void SetPlace(GameObject* object, glm::vec2 place);
    // Takes an object out of its row or column, since a component moves it from now on. It stays where it is.
    static void Release(GameObject* object);
};
