#pragma once

#include "platform/ui/Panel.h"

// An area that is moved by finger or wheel and hides what leaves it. What it shows stands on its content object.
class ScrollView : public Panel {
public:
    GameObject* content = nullptr;
    bool horizontal = false;
    bool fromRight = false;  // a horizontal one that begins at its right end, as what is read from the top down
    HandlerList<> onDragStarted;
    HandlerList<> onDragEnded;
    HandlerList<> onMoved;  // whatever moved it

    ScrollView() { clips = true; }

    void ResetPosition();              // back to the start
    void Scroll(float step);           // by so many units toward the end
    void CenterOn(GameObject* child);  // as far as the content reaches
    float Position() const;            // how far it was moved from the start
    float Range() const;               // how far it can be moved

    void OnCreate() override;
    void OnFrame() override;
    void Draw(Painter& painter) override;

    // How far a step leads toward the end.
    float Along(glm::vec2 step) const { return horizontal ? (fromRight ? -step.x : step.x) : -step.y; }

private:
    friend struct Input;
    float Reach(const GameObject* object, float place) const;
    void Hold() { m_speed = 0; }  // a finger came down
    void DragStart();
    void Drag(glm::vec2 step);
    void DragEnd();
    void MoveTo(float position);
    float m_speed = 0;  // units a second after the finger has left
    bool m_dragging = false;
    float m_position = 0;
};
