#pragma once

#include <glm/vec2.hpp>
#include <string>

#include "platform/scene/Component.h"

// Makes an object take taps within the size of its widget. One object is hit: the uppermost that takes them. An object
// without handlers swallows them.
class ClickListener : public Component {
public:
    bool enabled = true;           // a disabled one still keeps taps from what lies behind, but does nothing
    bool looksPressed = false;     // shrinks a little while it is held
    std::string sound = "button";  // played on a click, if it has handlers; may be empty

    Handler<GameObject*> click;            // the one that OnClick sets
    HandlerList<GameObject*> clicks;       // those that AddClick adds, called after it
    Handler<GameObject*, bool> press;      // true when pressed, false when released, wherever the finger is then
    Handler<GameObject*, glm::vec2> drag;  // each step of a drag that began on it
    Handler<GameObject*> dragEnd;

    bool IsPressed() const { return m_pressed; }
    void Click();  // as if the player had tapped it

    static ClickListener* Of(GameObject* object);  // its listener, made when missing; null for no object

private:
    friend struct Input;
    bool m_pressed = false;
};

// What windows call. All do nothing for no object, so a template may leave a button out.
//     OnClick(closeBtn, {this, &BagWindow::ClickOnClose});
void OnClick(GameObject* object, Handler<GameObject*> handler);   // replaces what was set
void AddClick(GameObject* object, Handler<GameObject*> handler);  // keeps what is there
void OnPress(GameObject* object, Handler<GameObject*, bool> handler);
void OnDrag(GameObject* object, Handler<GameObject*, glm::vec2> handler);
void OnDragEnd(GameObject* object, Handler<GameObject*> handler);
void SetClickable(GameObject* object, bool value);
