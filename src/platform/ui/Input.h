#pragma once

#include <glm/vec2.hpp>
#include <string_view>

#include "platform/base/Tracked.h"

class ClickListener;
class GameObject;

// Receives the player's input from the window, and simulated input from tests. Positions are in interface units. Input
// that the interface handles doesn't reach Gestures.
struct Input {
    static void Press(glm::vec2 position);
    // Press for input of real players: ImpatientTaps decides whether it can tap or only scroll. time is that of the tap
    // itself, in seconds. On a list that glides fast, a tap only stops it.
    static void Press(glm::vec2 position, double time);
    static void Move(glm::vec2 position);
    static void Release(glm::vec2 position);
    static void Release(glm::vec2 position, double time);  // for a press with a time
    static void CancelPress();  // ends the press without a click, for example if the game loses the focus
    // Ends the press because another finger touches the screen at this time. It is a click if it was short.
    static void YieldToNextFinger(double time);
    static void TurnMouseWheel(glm::vec2 position, float notches);  // positive notches scroll towards the start
    static void Type(std::string_view text);                        // types into the focused text input
    enum class Key { Erase, Enter, Next };                          // Next: focuses the next text input
    static void Press(Key key);

    // Called before each press. To block it, a handler shows a widget that covers the others, such as the loading mask.
    static HandlerList<>& PressHandlers() { return s_pressHandlers; }
    static bool IsPointerDown();              // a finger or the mouse button is down
    static GameObject* PressedSceneObject();  // the scene object with a ClickListener that is being tapped, or null
    static glm::vec2 PointerPosition();       // current or last position of the finger or mouse

    // The topmost object that receives taps at this position, or null.
    static GameObject* HitTest(glm::vec2 position);
    // Taps an object; returns false if it isn't visible or is covered.
    static bool Tap(GameObject* object);
    static void Tap(glm::vec2 position);
    static void Drag(glm::vec2 from, glm::vec2 to);  // simulates a drag in ten steps

private:
    static void BeginPress(glm::vec2 position, double time, bool canTap);
    static void EndPress(bool canClick);
    static bool ReleaseListener(ClickListener& listener);  // returns whether the listener was pressed

    static inline HandlerList<> s_pressHandlers;
};
