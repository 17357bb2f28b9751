#pragma once

#include "platform/ui/Panel.h"

// A scrollable area, moved by dragging or with the mouse wheel. The widgets to scroll are children of `content`.
class ScrollView : public Panel {
public:
    GameObject* content = nullptr;
    bool isHorizontal = false;
    bool startsAtRight = false;  // horizontal, starting at the right end, for vertical text
    HandlerList<> onDragStarted;
    HandlerList<> onDragEnded;
    HandlerList<> onMoved;  // raised after every movement

    ScrollView() { clipsContents = true; }

    void ResetPosition();              // scrolls to the start
    void ScrollTo(float position);     // distance from the start, in interface units
    void Scroll(float distance);       // scrolls towards the end. A running inertia goes on from there
    void CenterOn(GameObject* child);  // centres the child in the view if possible
    float Position() const;            // distance from the start
    float Range() const;               // maximum position
    bool IsMovedByPlayer() const;      // true if he has scrolled since the last frame, or the inertia moves it

    void OnCreate() override;
    void OnFrame() override;
    void Draw(Painter& painter) override;

    // The component of a movement in the scroll direction.
    float AlongScrollDirection(glm::vec2 movement) const {
        return isHorizontal ? (startsAtRight ? -movement.x : movement.x) : -movement.y;
    }

private:
    friend struct Input;
    friend struct Arrangement;
    float ExtentOf(const GameObject* object, float offset) const;
    void StopInertia() { m_inertiaSpeed = 0; }  // called when the player presses the view: stops the inertia
    void TurnWheel(float notches);              // positive notches scroll towards the start
    void DragStart();
    void Drag(glm::vec2 movement);
    void DragEnd();
    void MoveTo(float position);
    void KeepInRange() { MoveTo(m_position); }  // called after the contents were arranged
    void MoveByPlayer(float distance);
    bool IsMovingFast() const;            // moves too fast for a tap on a row: a press only stops it
    float m_inertiaSpeed = 0;             // speed after the release, in units per second
    int64_t m_lastPlayerMoveFrame = -10;  // number of the last frame in which the player moved the view
    bool m_isDragging = false;
    float m_position = 0;
};
