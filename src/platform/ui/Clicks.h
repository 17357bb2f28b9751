#pragma once

#include <glm/vec2.hpp>
#include <string>

#include "platform/scene/Component.h"

// Receives taps within the size of the object's widget. Only the topmost listener is hit; one without handlers just
// blocks taps.
class ClickListener : public Component {
public:
    bool enabled = true;           // if false, it still blocks taps but calls no handler
    bool isButton = false;         // reacts to presses even without a handler; tests check that nothing covers it
    std::string sound = "button";  // played on a click if there is a handler; may be empty

    Handler<GameObject*> clickHandler;            // set by OnClick
    HandlerList<GameObject*> addedClickHandlers;  // added by AddClick; called after clickHandler
    Handler<GameObject*, bool> pressHandler;  // true when a press begins; false when it ends, anywhere on the screen
    Handler<GameObject*, glm::vec2> dragHandler;  // called for each movement of a drag that started on this object
    Handler<GameObject*> dragEndHandler;

    bool IsPressed() const { return m_isPressed; }
    void Click();  // simulates a tap

    // Returns the object's listener, and adds one if necessary; null if object is null.
    static ClickListener* Of(GameObject* object);

private:
    friend struct Input;
    bool m_isPressed = false;
};

// Set the handlers of an object's ClickListener. They ignore a null object, so that a template can omit a button.
//     OnClick(closeBtn, {this, &BagWindow::ClickOnClose});
void OnClick(GameObject* object, Handler<GameObject*> handler);   // replaces the handler of an earlier OnClick
void AddClick(GameObject* object, Handler<GameObject*> handler);  // keeps the existing handlers
void OnPress(GameObject* object, Handler<GameObject*, bool> handler);
void OnDrag(GameObject* object, Handler<GameObject*, glm::vec2> handler);
void OnDragEnd(GameObject* object, Handler<GameObject*> handler);
void SetClickable(GameObject* object, bool value);
