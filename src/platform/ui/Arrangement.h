#pragma once

#include "platform/ui/Layout.h"
#include "platform/ui/Screen.h"

// How the layout positions a widget and its children.
struct Arrangement {
    // How a widget is positioned in its parent. A table or list positions its rows itself, whatever this says.
    enum class Positioning {
        Manual,  // keeps the position that the code sets: roots of templates, and what ui.IgnoreLayout marks
        InFlow,  // placed after its neighbour in the row or column
        Free,    // keeps its position in the parent, or its distance to an edge of the screen
        Area,    // between two corners, whose coordinates can be those of the screen's edges
        Pinned,  // at an edge or corner of its parent
        FillParent,
        Top,           // along the upper edge of its parent
        UpperRight,    // at the upper right corner of its parent
        ScrollContent  // the content of a scroll view: as large as necessary
    } positioning = Positioning::Manual;
    bool isPositionedByLayout = false;  // whether the layout has set the position; then only tweens may change it
    bool mayBeMovedByCode = false;  // whether a tween moves the widget; then its offset from last.position is preserved
    bool isSizedByText = false;     // for labels: as wide as the text
    // Requested size, which can be Screen::Full; 0: depends on the content or on the available space.
    glm::vec2 requestedSize{0};
    // State after the last arrangement. If something differs from it, the widget is arranged again. This is checked in
    // each frame, so these fields share a cache line with those above.
    struct {
        glm::vec2 position{0}, size{0};
        uint64_t contentHash = 0;
    } last;

    enum class Kind { Single, Row, Column, Stack } kind = Kind::Single;
    Flow flow;
    Align anchor[2]{Align::Middle, Align::Middle};  // the edge to which a pinned or free widget belongs
    glm::vec2 areaMin{0}, areaMax{0};               // lower left and upper right corner of an area on a 16:9 screen
    glm::vec2 edgeOffset{0};                        // how far a free widget was moved towards its edge of the screen
    float margin = 0;
    bool grows[2]{false, false};  // takes the remaining width or height

    bool IsFullScreen() const { return requestedSize == glm::vec2(Screen::Full); }
    float RequestedSize(int axis) const {
        return requestedSize[axis] == Screen::Full ? Screen::Size()[axis] : requestedSize[axis];
    }

    static Arrangement* Of(const GameObject* object);  // null if the object has no widget or wasn't placed by a layout

    // Arranges everything visible that has changed since the last call. It is called before the interface is drawn or
    // searched, so changes don't have to be reported.
    static void Update(const std::vector<GameObject*>& roots);

    // For containers that arrange their rows themselves:
    static void Arrange(GameObject* object);  // arranges an object and its descendants, also if it is hidden
    static void SetPosition(GameObject* object, glm::vec2 position);

    // Lets a component move an object from its position, for instance a button in a row. Its neighbours stay in place,
    // and if they have to move, the object moves along with them.
    static void AllowMovesByCode(GameObject* object);
    // Takes an object out of its row or column and leaves its position to the code.
    static void IgnoreLayout(GameObject* object);
};
